#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Analytics {

// Registers the classes that send analytics events. Each event goes to the registered `IAnalyticsElement`s of the types
// that its sender chooses. If there are none, nothing is sent.
void InstallAnalytics(Engine::Container& container);

}
