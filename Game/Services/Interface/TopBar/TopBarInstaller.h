#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::TopBar {

// Registers what the counters of the top bar have in common. Each is registered with HoodCounterPresenterFactory.
void InstallTopBar(Engine::Container& container);

}
