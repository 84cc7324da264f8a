#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::TopBar {

// Registers the services of the top bar. The counters themselves are registered with HoodCounterPresenterFactory.
void InstallTopBar(Engine::Container& container);

}
