#pragma once

#include "Engine/Composition/Container.h"
#include "Platform/Ads/MaxStandIn.h"

namespace Game::Flow {

// Installs stand-in ads for the desktop. They advertise the game itself and show no video. `supply` can make them fail.
void InstallDesktopAds(Engine::Container& container, Platform::MaxStandIn::Supply supply);

}
