#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Platform {

// Registers stand-ins for the external services, such as the store and the ads. Each is registered under its interface,
// and under its own type so that tests and tools can control it. The container must contain the frame.
void InstallStandIns(Engine::Container& container, const std::filesystem::path& dataFolder);

enum class BackendPlace { Inside, Elsewhere };

// Registers the services for the game on a player's desktop: the stand-ins, but with real notifications. If the backend
// is inside the program, the device always counts as online, because no network is needed. Otherwise the device reports
// the real state of the network. The container must contain the frame and the signal for window events.
void InstallDesktop(Engine::Container& container, const std::filesystem::path& dataFolder, BackendPlace backend);

}
