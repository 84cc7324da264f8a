#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::FeatureAssets {

// Registers what brings and loads the assets that features keep on the server. The container has to know the access to the
// backend, the framework, a worker and the application's pictures.
void InstallFeatureAssets(Engine::Container& container, const std::filesystem::path& dataFolder);

}
