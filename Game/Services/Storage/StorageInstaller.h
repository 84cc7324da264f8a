#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Game::Services::Storage {

// Registers all that keeps something on the device: the preferences, the thread that works on files, the game's storage and
// its preferences, and the guard that writes the last changes when the player leaves. The container has to know the frame,
// the log, the events of the window and those of the application's life; what ends with it does so after everything was
// written.
void InstallStorage(Engine::Container& container, const std::filesystem::path& dataFolder);

}
