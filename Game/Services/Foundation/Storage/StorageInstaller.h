#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"
#include "Game/Services/Foundation/Storage/MigratingDataLoader.h"

namespace Game::Services::Storage {

// Throws if another process of the game uses the folder.
void InstallStorage(Engine::Container& container, const std::filesystem::path& dataFolder);

// Returns CrashNotes that add their texts to crash reports. They do nothing if there is no crash reporter.
CrashNotes ToCrashReports(Engine::Container& container);

}
