#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::TopBar {

// The counters are registered separately, with HoodCounterPresenterFactory.
void InstallTopBar(Engine::Container& container);

}
