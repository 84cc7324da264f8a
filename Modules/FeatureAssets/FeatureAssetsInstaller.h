#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::FeatureAssets {

// Needs the services of InstallLogging and InstallBackendAccess, and Engine's Worker, Templates and SpriteStore.
void InstallFeatureAssets(Engine::Container& container, const std::filesystem::path& dataFolder);

}
