#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::FeatureAssets {

// Needs the services of InstallLogging and InstallBackendAccess, a worker, and the application's templates and
// pictures.
void InstallFeatureAssets(Engine::Container& container, const std::filesystem::path& dataFolder);

}
