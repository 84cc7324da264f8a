#pragma once

#include "Engine/Composition/Container.h"
#include "Platform/Ads/MaxStandIn.h"

namespace Game::Flow {

// Advertisements as on a phone: the rules of the game, the networks with all that goes wrong there, and in place of those who
// pay for it a card of our own.
void InstallDesktopAds(Engine::Container& container, Platform::MaxStandIn::Supply supply);

}
