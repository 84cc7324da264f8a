#pragma once

#include "Engine/Composition/Container.h"
#include "Modules/Logging/LogManager.h"

namespace Velmora::Logging {

// The file `settings` turns IGlobalLogger and IGameLogger on or off.
void InstallLogging(Engine::Container& container, const std::filesystem::path& dataFolder,
                    InTerminal inTerminal = InTerminal::Yes,
                    const std::filesystem::path& settings = "Assets/Settings/Logging.json");

}
