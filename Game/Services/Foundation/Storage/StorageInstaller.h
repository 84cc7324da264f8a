#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"
#include "Game/Services/Foundation/Storage/MigratingDataLoader.h"

namespace Game::Services::Storage {

// Registers all that keeps something on the device: the preferences, the thread that works on files, the game's storage and
// its preferences, and the guard that writes the last changes when the player leaves. The container has to know the frame,
// the log, the events of the window and those of the application's life; what ends with it does so after everything was
// written. Throws when another run of the game has the folder.
void InstallStorage(Engine::Container& container, const std::filesystem::path& dataFolder);

// For the loaders of records: what they find out stands in later crash reports, if there are any.
CrashNotes ToCrashReports(Engine::Container& container);

}
