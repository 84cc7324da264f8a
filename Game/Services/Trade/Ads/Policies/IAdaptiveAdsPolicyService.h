#pragma once

#include <cstdint>

#include "Game/Services/Foundation/Configuration/Sections/Ads.h"

namespace Game::Services::Ads::inline Policies {

// What a player can get for watching an advertisement, as far as there are daily limits.
enum class RewardedType : int32_t { Revive = 0, Booster = 1, StarterBooster = 3, Life = 4 };
ENUM_NAMES(RewardedType, Revive, Booster, StarterBooster, Life)

struct RvLimitPolicy {
    bool enabled = false;
    int32_t limitPerDay = 0;
    bool operator==(const RvLimitPolicy&) const = default;
};

// Advertisements between levels: the first level with one, and the seconds until the next.
struct GeneralInterPolicy {
    int32_t interStart = 0;
    int32_t interCooldown = 0;
    int32_t interWelcomeCooldown = 0;
    int32_t interRewardedCooldown = 0;
};

// Within a level.
struct AdsBreakPolicy {
    int32_t timeOutSec = 0;
    std::vector<Configuration::AdsLevelDifficultyData> adsLevelDifficulties;
};

// Says how often advertisements may show.
class IAdaptiveAdsPolicyService {
public:
    virtual ~IAdaptiveAdsPolicyService() = default;
    virtual GeneralInterPolicy ResolveGeneralInterPolicy() const = 0;
    virtual AdsBreakPolicy ResolveAdsBreakPolicy() const = 0;
    virtual RvLimitPolicy ResolveRvLimitPolicy(RewardedType type) const = 0;
    // Limits may differ from level to level.
    virtual bool ShouldRecomputeRvLimitOnLevelChange() const = 0;
};

}
