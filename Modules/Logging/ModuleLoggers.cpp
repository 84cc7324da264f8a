#include "Modules/Logging/ModuleLoggers.h"

namespace Velmora::Logging {

RECORD_MEMBERS(LoggerSettings, "Velmora.Logging.LoggerSettings", isLogging)
RECORD_MEMBERS(LoggingSettings, "Velmora.Logging.LoggingSettings", globalLogger, gameLogger)

static constexpr bool IsVerbose = false;

ModuleLoggers::ModuleLoggers(LogManager& manager, const LoggingSettings& settings)
    : m_global(manager.GetLogger("ModulesGlobal"), settings.globalLogger.isLogging),
      m_game(manager.GetLogger("GameGlobal"), settings.gameLogger.isLogging) {
    for (const Engine::EnumName& module : NamesOf(static_cast<ModuleLog*>(nullptr))) {
        m_modules.emplace_back(manager.GetLogger(module.name), IsVerbose);
    }
}

}
