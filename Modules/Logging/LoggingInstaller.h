#pragma once

#include "Engine/Composition/Container.h"
#include "Modules/Logging/LogManager.h"

namespace Velmora::Logging {

// Registers the log in the folder of the player's data, the loggers that everybody shares, and those of the modules, with
// the switches in `settings`. To be called first, so that the log ends last.
void InstallLogging(Engine::Container& container, const std::filesystem::path& dataFolder,
                    InTerminal inTerminal = InTerminal::Yes,
                    const std::filesystem::path& settings = "Assets/Settings/Logging.json");

}
