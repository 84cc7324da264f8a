#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Game::Flow {

enum class StoreWindow : uint8_t { None, Shown };

// Installs a store that charges no money. Its window asks the player to confirm each purchase. Without the window, a
// tap on a price buys the product at once.
void InstallDesktopStore(Engine::Container& container, const std::filesystem::path& dataFolder, StoreWindow window);

}
