/*
 * Registers the log manager, the settings and the loggers in the container. The factories capture
 * the paths by value, because they can run after InstallLogging has returned.
 */
#include "Modules/Logging/LoggingInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Modules/Logging/ModuleLoggers.h"

namespace Velmora::Logging {

using Engine::Container;

// Wraps a logger that ModuleLoggers owns in a shared_ptr that doesn't delete it. The pointer must
// not be used after ModuleLoggers is gone.
template <class Contract>
static std::shared_ptr<Contract> Borrow(Contract& logger) {
    return {&logger, [](Contract*) {}};
}

void InstallLogging(Container& container, const std::filesystem::path& dataFolder, InTerminal inTerminal,
                    const std::filesystem::path& settingsFile) {
    container.Single<LogManager>(
        [dataFolder, inTerminal](Container&) { return std::make_unique<LogManager>(dataFolder, inTerminal); });
    container.Single<LoggingSettings>([settingsFile](Container& c) {
        auto settings = std::make_unique<LoggingSettings>();
        const std::string text = Engine::Files::Read(settingsFile).value_or("");
        if (const auto fault = Engine::OverwriteFromJson(*settings, text)) {
            // Reported through the LogManager directly, because IGlobalLogger itself depends on
            // these settings. The settings are returned even so; switches that weren't set stay
            // false.
            c.Get<LogManager>().Logger().Error("{0}: {1}", settingsFile.string(), *fault);
        }
        return settings;
    });
    Register<ModuleLoggers>(container);
    InstallModuleLoggers(container);
    container.Single<IGlobalLogger>([](Container& c) { return Borrow(c.Get<ModuleLoggers>().Global()); }).As<ILogger>();
    container.Single<IGameLogger>([](Container& c) { return Borrow(c.Get<ModuleLoggers>().Game()); });
}

}
