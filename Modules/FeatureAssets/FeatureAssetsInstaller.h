#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::FeatureAssets {

// Registers the services that download and load the assets of features. The container must provide the backend access,
// the framework, a worker and the application's pictures.
void InstallFeatureAssets(Engine::Container& container, const std::filesystem::path& dataFolder);

}
