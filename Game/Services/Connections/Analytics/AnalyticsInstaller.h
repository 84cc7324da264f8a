#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Analytics {

// An event reaches a backend only if the backend's `IAnalyticsElement` is registered.
void InstallAnalytics(Engine::Container& container);

}
