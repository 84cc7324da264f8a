#pragma once

#include <vector>

#include "Modules/Logging/LogManager.h"

namespace Velmora::Logging {

// Passes messages on to another logger while its switch is on. The switch is asked at every message, so turning it in a
// live record of settings takes effect at once.
template <class Contract = ILogger>
class GatedLogger final : public Contract {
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

// Modules with a log of their own, which is the category of their messages.
enum class ModuleLog : uint8_t {
    StorageCoreLogger,
    CloudStorageLogger,
    HttpLogger,
    LoginLogger,
    LocalNotificationsLogger,
    NetworkQualityLogger,
    RemoteSegmentationLogger,
    ServerTimeLogger,
    StoreCountryResolverLogger,
    AdsLogger,
    ApplovinFloorLogger,
    AnalyticsCoreLogger,
    InHouseAnalyticsLogger,
    ConsentServiceLogger,
    AppChargeMediationLogger,
};
ENUM_NAMES(ModuleLog, StorageCoreLogger, CloudStorageLogger, HttpLogger, LoginLogger, LocalNotificationsLogger,
           NetworkQualityLogger, RemoteSegmentationLogger, ServerTimeLogger, StoreCountryResolverLogger, AdsLogger,
           ApplovinFloorLogger, AnalyticsCoreLogger, InHouseAnalyticsLogger, ConsentServiceLogger, AppChargeMediationLogger)

// The loggers that the modules get from the application.
class ModuleLoggers {
public:
    ModuleLoggers(LogManager& manager, const LoggingSettings& settings);

    IGlobalLogger& Global() { return m_global; }
    IGameLogger& Game() { return m_game; }

    // The log of one module. It tells every detail, access tokens and configuration included, and is therefore silent:
    // whoever hunts a fault turns it on in the source, never by a setting.
    ILogger& Of(ModuleLog module) { return m_modules[static_cast<size_t>(module)]; }

private:
    GatedLogger<IGlobalLogger> m_global;
    GatedLogger<IGameLogger> m_game;
    std::vector<GatedLogger<>> m_modules;
};

}
