#pragma once

#include "Engine/Composition/Container.h"
#include "Platform/Ads/MaxStandIn.h"

namespace Game::Flow {

// Advertisements as on a phone, with the rules of the game and the errors of the networks. Each one shows a card of our own
// in place of a video.
void InstallDesktopAds(Engine::Container& container, Platform::MaxStandIn::Supply supply);

}
