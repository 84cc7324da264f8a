#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Analytics {

// Registers the classes that send analytics events. Each class chooses the backends for its events. An event reaches a
// backend only if the backend's `IAnalyticsElement` is registered.
void InstallAnalytics(Engine::Container& container);

}
