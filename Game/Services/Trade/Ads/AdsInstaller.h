#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Ads {

// Registers the rules for ads, and InstantAds as the ads service.
void InstallAds(Engine::Container& container);

// Registers the events about ads and their rules.
void InstallAdsAnalytics(Engine::Container& container);

// Replaces InstantAds with the ad networks of Assets/Settings/Ads.json. They are started by GameplayAdsStep.
void InstallAdNetworks(Engine::Container& container);

}
