#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Analytics {

// Registers the classes that send analytics events. The events go to all registered `IAnalyticsElement`s. If there are
// none, nothing is sent.
void InstallAnalytics(Engine::Container& container);

}
