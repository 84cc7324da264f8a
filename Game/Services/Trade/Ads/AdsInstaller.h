#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Ads {

// Registers the rules for ads, and InstantAds.
void InstallAds(Engine::Container& container);

// Registers the events about ads and their rules.
void InstallAdsAnalytics(Engine::Container& container);

// Replaces InstantAds by the networks of Assets/Settings/Ads.json. The start of the game has to run GameplayAdsStep.
void InstallAdNetworks(Engine::Container& container);

}
