#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Game::Flow {

enum class StoreWindow : uint8_t { None, Shown };

// A store that charges nothing and can play every outcome of a purchase. Without its window, a tap on a price buys the
// product at once.
void InstallDesktopStore(Engine::Container& container, const std::filesystem::path& dataFolder, StoreWindow window);

}
