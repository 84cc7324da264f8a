#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::Analytics {

void InstallAnalyticsCore(Engine::Container& container);
void InstallAnalyticsElements(Engine::Container& container, const std::filesystem::path& dataFolder);

}
