#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::StarterOffer {

// Registers the offer for new players.
void InstallStarterOffer(Engine::Container& container);

}
