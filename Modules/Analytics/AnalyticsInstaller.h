#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::Analytics {

void InstallAnalyticsCore(Engine::Container& container);
// Registers the receivers of events: our own backend and the SDKs of other companies.
void InstallAnalyticsElements(Engine::Container& container, const std::filesystem::path& dataFolder);

}
