#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Platform {

// Registers what stands for the world outside on a machine that has none of it: each under its interface, for those who
// use it, and under its own type, for those who want to say how it behaves. The container has to know the frame.
void InstallStandIns(Engine::Container& container, const std::filesystem::path& dataFolder);

}
