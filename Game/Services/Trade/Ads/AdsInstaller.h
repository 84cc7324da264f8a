#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Ads {

// The rules for advertisements, over stand-ins that take no time.
void InstallAds(Engine::Container& container);

// What analytics hears of advertisements, and of the rules for them.
void InstallAdsAnalytics(Engine::Container& container);

// Networks in their place, with the ids of Assets/Settings/Ads.json. The start of the game has to run GameplayAdsStep.
void InstallAdNetworks(Engine::Container& container);

}
