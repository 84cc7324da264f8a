#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Platform {

// Registers what stands for the world outside on a machine that has none of it: each under its interface, for those who
// use it, and under its own type, for those who want to say how it behaves. The container has to know the frame.
void InstallStandIns(Engine::Container& container, const std::filesystem::path& dataFolder);

enum class BackendPlace { Inside, Elsewhere };

// The same for the game on a player's desktop, which has some of it: notifications really come, and the network is what the
// machine has. A backend inside the program answers without one, and so there nobody is ever offline. The container has to
// know the events of the window as well.
void InstallDesktop(Engine::Container& container, const std::filesystem::path& dataFolder, BackendPlace backend);

}
