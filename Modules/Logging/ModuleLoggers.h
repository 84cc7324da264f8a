#pragma once

#include <algorithm>

#include "Engine/Composition/Container.h"
#include "Modules/Logging/LogManager.h"

namespace Velmora::Logging {

// Passes messages on to another logger while its switch is on. The switch is asked at every message, so turning it in a
// live record of settings takes effect at once.
template <class Contract = ILogger>
class GatedLogger : public Contract {
public:
    // Both have to live as long as this logger.
    GatedLogger(ILogger& inner, const bool& isOn) : m_inner(inner), m_isOn(isOn) {}

    // Answers for the logger behind the gate, whatever the switch says.
    bool IsEnabled(LogLevel level) const override { return m_inner.IsEnabled(level); }
    void Write(const LogEntry& entry) override {
        if (m_isOn) m_inner.Write(entry);
    }
    std::shared_ptr<void> BeginScope(std::string_view state) override { return m_inner.BeginScope(state); }

private:
    ILogger& m_inner;
    const bool& m_isOn;
};

struct LoggerSettings {
    bool isLogging = false;
    RECORD(LoggerSettings);
};

struct LoggingSettings {
    LoggerSettings globalLogger;
    LoggerSettings gameLogger;
    RECORD(LoggingSettings);
};

// The two loggers that everybody shares.
class ModuleLoggers {
public:
    ModuleLoggers(LogManager& manager, const LoggingSettings& settings);

    IGlobalLogger& Global() { return m_global; }
    IGameLogger& Game() { return m_game; }

private:
    GatedLogger<IGlobalLogger> m_global;
    GatedLogger<IGameLogger> m_game;
};

// The name that stands before each message in the log.
template <size_t Size>
struct LogCategory {
    char name[Size];
    constexpr LogCategory(const char (&text)[Size]) { std::ranges::copy(text, name); }
};

// Modules tell every detail, access tokens and configuration included, and are therefore silent: whoever hunts a fault turns
// this on in the source, never by a setting.
inline constexpr bool IsVerbose = false;

// The log of one module. Each is a type of its own, by which a container finds it.
template <LogCategory Category, class Contract = ILogger>
class ModuleLogger final : public GatedLogger<Contract> {
public:
    explicit ModuleLogger(LogManager& manager, const bool& isOn = IsVerbose)
        : GatedLogger<Contract>(manager.GetLogger(Category.name), isOn) {}
};

// What everything around advertisements logs with.
class IAdsLogger : public ILogger {};

using StorageCoreLogger = ModuleLogger<"StorageCoreLogger">;
using CloudStorageLogger = ModuleLogger<"CloudStorageLogger">;
using HttpLogger = ModuleLogger<"HttpLogger">;
using LoginLogger = ModuleLogger<"Velmora.Module.Login.Core.Spi.LoginLogger">;
using LocalNotificationsLogger = ModuleLogger<"Velmora.Service.LocalNotifications.Internal.Impl.LocalNotificationsLogger">;
using NetworkQualityLogger = ModuleLogger<"Velmora.Service.NetworkQuality.Internal.NetworkQualityLogger">;
using RemoteSegmentationLogger = ModuleLogger<"Velmora.Service.Remote.Segmentation.Internal.RemoteSegmentationLogger">;
using ServerTimeLogger = ModuleLogger<"Velmora.Module.Service.ServerTime.Internal.ServerTimeLogger">;
using StoreCountryResolverLogger =
    ModuleLogger<"Velmora.Module.Service.StoreCountryResolver.Internal.StoreCountryResolverLogger">;
using AdsLogger = ModuleLogger<"com.velmora.modules.ads_service.AdsLogger", IAdsLogger>;
using ApplovinFloorLogger = ModuleLogger<"Global", IAdsLogger>;
using AnalyticsCoreLogger = ModuleLogger<"com.velmora.modules.analytics_core.Internal.AnalyticsService">;
using InHouseAnalyticsLogger = ModuleLogger<"Velmora.Analytics.InHouse.Internal.InHouseAnalyticsElement">;
using ConsentServiceLogger = ModuleLogger<"Velmora.Gdpr.Service.ConsentServiceLogger">;
using AppChargeMediationLogger =
    ModuleLogger<"Velmora.Module.IAP.AdditionalPayment.Adapter.AppCharge.Internal.AppChargeMediationLogger">;
// The one that a setting turns on. It is registered with that.
using AppsflyerLogger = ModuleLogger<"com.velmora.modules.appsflyer_service.AppsflyerLogger">;

// Registers those of all modules. The container has to know the LogManager.
void InstallModuleLoggers(Engine::Container& container);

}
