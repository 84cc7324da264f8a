#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::StarterOffer {

void InstallStarterOffer(Engine::Container& container);

}
