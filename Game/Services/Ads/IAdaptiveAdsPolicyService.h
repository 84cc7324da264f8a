#pragma once

#include <cstdint>

#include "Engine/Records/Record.h"

namespace Game::Services::Ads {

// What a player can get for watching an advertisement, as far as there are daily limits.
enum class RewardedType : int32_t { Revive = 0, Booster = 1, StarterBooster = 3, Life = 4 };
ENUM_NAMES(RewardedType, Revive, Booster, StarterBooster, Life)

struct RvLimitPolicy {
    bool enabled = false;
    int32_t limitPerDay = 0;
    bool operator==(const RvLimitPolicy&) const = default;
};

// Says how often advertisements may show.
class IAdaptiveAdsPolicyService {
public:
    virtual ~IAdaptiveAdsPolicyService() = default;
    virtual RvLimitPolicy ResolveRvLimitPolicy(RewardedType type) const = 0;
    // Limits may differ from level to level.
    virtual bool ShouldRecomputeRvLimitOnLevelChange() const = 0;
};

}
