#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Game::Flow {

enum class StoreWindow : uint8_t { None, Shown };

// A store in which every purchase can be played through, and nothing is charged. Without its window, whoever presses a price has
// bought.
void InstallDesktopStore(Engine::Container& container, const std::filesystem::path& dataFolder, StoreWindow window);

}
