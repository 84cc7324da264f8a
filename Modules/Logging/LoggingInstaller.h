#pragma once

#include "Engine/Composition/Container.h"
#include "Modules/Logging/LogManager.h"

namespace Velmora::Logging {

// Registers the log in the player's data folder, the two shared loggers and the loggers of the modules. The file
// `settings` turns the shared loggers on or off.
void InstallLogging(Engine::Container& container, const std::filesystem::path& dataFolder,
                    InTerminal inTerminal = InTerminal::Yes,
                    const std::filesystem::path& settings = "Assets/Settings/Logging.json");

}
