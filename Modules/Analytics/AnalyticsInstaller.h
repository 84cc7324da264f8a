#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora::Analytics {

// The service that takes every event, and its filter. Those who get them are registered as `IAnalyticsElement`.
void InstallAnalyticsCore(Engine::Container& container);

}
