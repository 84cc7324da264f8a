#pragma once

#include "Engine/Composition/Container.h"
#include "Platform/Ads/MaxStandIn.h"

namespace Game::Flow {

// Installs stand-in ads for the desktop. They follow the same rules as ads on a phone and can fail like real ad
// networks. They advertise the game itself and show no video.
void InstallDesktopAds(Engine::Container& container, Platform::MaxStandIn::Supply supply);

}
