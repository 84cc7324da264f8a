#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Velmora::Analytics {

// The analytics service and its event filter. Receivers of events are registered as `IAnalyticsElement`.
void InstallAnalyticsCore(Engine::Container& container);

// The receivers of events: our own backend and the SDKs of other companies.
void InstallAnalyticsElements(Engine::Container& container, const std::filesystem::path& dataFolder);

}
