#pragma once

#include <cstdint>

#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/Configuration/Switched.h"

namespace Game::Services::Ads::inline Policies {

using Configuration::Switched;

enum class RewardedType : int32_t { Revive = 0, Booster = 1, StarterBooster = 3, Life = 4 };
ENUM_NAMES(RewardedType, Revive, Booster, StarterBooster, Life)

struct RvLimitPolicy {
    bool enabled = false;
    int32_t limitPerDay = 0;
    bool operator==(const RvLimitPolicy&) const = default;
};

// Limits all interstitials. The cooldowns are in seconds.
struct GeneralInterPolicy {
    int32_t interStart = 0;             // first level with interstitials
    int32_t interCooldown = 0;          // minimum time since the last ad or the start of the game
    int32_t interWelcomeCooldown = 0;   // replaces `interCooldown` for the main screen's first request for an ad
    int32_t interRewardedCooldown = 0;  // minimum time since the last rewarded ad
};

// Further limits for the interstitials within a level.
struct AdsBreakPolicy {
    int32_t timeOutSec = 0;
    std::vector<Configuration::AdsLevelDifficultyData> adsLevelDifficulties;
};

// Defines how often ads may be shown. Get it as `Switched<IAdaptiveAdsPolicyService>`, which selects the implementation
// by the feature flag AdaptiveAds.
class IAdaptiveAdsPolicyService {
public:
    virtual ~IAdaptiveAdsPolicyService() = default;
    virtual GeneralInterPolicy ResolveGeneralInterPolicy() const = 0;
    virtual AdsBreakPolicy ResolveAdsBreakPolicy() const = 0;
    virtual RvLimitPolicy ResolveRvLimitPolicy(RewardedType type) const = 0;
    virtual bool ShouldRecomputeRvLimitOnLevelChange() const = 0;
};

}
