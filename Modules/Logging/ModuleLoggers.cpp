/*
 * Connects the shared and the module loggers to their categories in the LogManager. The two shared
 * loggers hold references to the switches in `settings`, so the settings must outlive them.
 */
#include "Modules/Logging/ModuleLoggers.h"

namespace Velmora::Logging {

RECORD_MEMBERS(LoggerSettings, "Velmora.Logging.LoggerSettings", isLogging)
RECORD_MEMBERS(LoggingSettings, "Velmora.Logging.LoggingSettings", globalLogger, gameLogger)

ModuleLoggers::ModuleLoggers(LogManager& manager, const LoggingSettings& settings)
    : m_global(manager.GetLogger("ModulesGlobal"), settings.globalLogger.isLogging),
      m_game(manager.GetLogger("GameGlobal"), settings.gameLogger.isLogging) {}

template <class... Loggers>
static void Add(Engine::Container& container) {
    // The null pointer only carries the logger's type into the lambda and is never dereferenced.
    // Passing just the LogManager leaves `isOn` at its default, IsVerbose.
    const auto make = []<class Logger>(Logger*) {
        return [](Engine::Container& c) { return std::make_unique<Logger>(c.Get<LogManager>()); };
    };
    (container.Single<Loggers>(make(static_cast<Loggers*>(nullptr))), ...);
}

void InstallModuleLoggers(Engine::Container& container) {
    Add<StorageCoreLogger, CloudStorageLogger, HttpLogger, LoginLogger, LocalNotificationsLogger, NetworkQualityLogger,
        RemoteSegmentationLogger, ServerTimeLogger, StoreCountryResolverLogger, ApplovinFloorLogger, AnalyticsCoreLogger,
        InHouseAnalyticsLogger, ConsentServiceLogger, AppChargeMediationLogger>(container);
    // Registered separately, so that it can also be requested as IAdsLogger.
    container.Single<AdsLogger>([](Engine::Container& c) { return std::make_unique<AdsLogger>(c.Get<LogManager>()); })
        .As<IAdsLogger>();
}

}
