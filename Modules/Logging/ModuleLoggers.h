#pragma once

#include <algorithm>

#include "Engine/Composition/Container.h"
#include "Modules/Logging/LogManager.h"

namespace Velmora::Logging {

// Passes messages on to another logger while `isOn` is true. The value is read for every message, so a change takes
// effect at once.
template <class Contract = ILogger>
class GatedLogger : public Contract {
public:
    // Both must outlive this logger.
    GatedLogger(ILogger& inner, const bool& isOn) : m_inner(inner), m_isOn(isOn) {}

    // Only checks the level. `Write` can still drop the message, because of `isOn`.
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

// Contains the two shared loggers, which `settings` switches on or off.
class ModuleLoggers {
public:
    ModuleLoggers(LogManager& manager, const LoggingSettings& settings);

    IGlobalLogger& Global() { return m_global; }
    IGameLogger& Game() { return m_game; }

private:
    GatedLogger<IGlobalLogger> m_global;
    GatedLogger<IGameLogger> m_game;
};

template <size_t Size>
struct LogCategory {
    char name[Size];
    constexpr LogCategory(const char (&text)[Size]) { std::ranges::copy(text, name); }
};

// While this is false, the loggers below write nothing, not even errors. Set it to true while you look for a fault.
inline constexpr bool IsVerbose = false;

// The loggers of different modules have different types, because a container finds services by their type.
template <LogCategory Category, class Contract = ILogger>
class ModuleLogger final : public GatedLogger<Contract> {
public:
    explicit ModuleLogger(LogManager& manager, const bool& isOn = IsVerbose)
        : GatedLogger<Contract>(manager.GetLogger(Category.name), isOn) {}
};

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
// Switched by AppsflyerModuleSettings::isDebugging instead of IsVerbose.
using AppsflyerLogger = ModuleLogger<"com.velmora.modules.appsflyer_service.AppsflyerLogger">;

void InstallModuleLoggers(Engine::Container& container);

}
