#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Ads {

// Registers the rules for ads, and InstantAds as a stand-in for the ad networks.
void InstallAds(Engine::Container& container);

void InstallAdsAnalytics(Engine::Container& container);

// Replaces InstantAds with the ad networks of Assets/Settings/Ads.json.
void InstallAdNetworks(Engine::Container& container);

}
