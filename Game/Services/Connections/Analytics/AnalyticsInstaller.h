#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Analytics {

// Everybody in the game who tells what happens in it. Those who are told are `IAnalyticsElement`s; without any, nobody is.
void InstallAnalytics(Engine::Container& container);

}
