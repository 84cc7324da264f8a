#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Game::Services::Storage {

// Registers all that keeps something on the device: the preferences, the thread that works on files, the game's storage and
// its preferences. The container has to know the frame and the log.
//
// Data services are registered as IWaitingSaves as well. Whoever runs the application calls SaveAllWaiting with all of them
// when it loses the focus or pauses, and before it lets the container go.
void InstallStorage(Engine::Container& container, const std::filesystem::path& dataFolder);

}
