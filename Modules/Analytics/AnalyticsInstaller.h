#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::Analytics {

// The service that takes every event, and its filter. Those who get them are registered as `IAnalyticsElement`.
void InstallAnalyticsCore(Engine::Container& container);

// Our own backend, and the others who get events.
void InstallAnalyticsElements(Engine::Container& container, const std::filesystem::path& dataFolder);

}
