#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::Analytics {

// Registers the analytics service and its event filter. The service sends events to the registered
// `IAnalyticsElement`s.
void InstallAnalyticsCore(Engine::Container& container);

// Registers the receivers of events: our own backend and the SDKs of other companies.
void InstallAnalyticsElements(Engine::Container& container, const std::filesystem::path& dataFolder);

}
