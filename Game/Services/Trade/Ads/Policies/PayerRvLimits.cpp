#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"

namespace Game::Services::Ads::inline Policies {

EffectiveRvLimit ResolveEffectiveRvLimit(RewardedAdsLimitationServices& limits, IPayerRvLimitPolicyService& payerLimits,
                                         RewardedType type, PayerRvLimitPlacement placement) {
    if (payerLimits.IsOverrideActive(placement)) {
        return {.canWatchNow = payerLimits.CanWatchNow(placement),
                .hasVisibleCounter = payerLimits.LimitPerDay(placement) > 0,
                .remainingToday = payerLimits.RemainingToday(placement),
                .limitPerDay = payerLimits.LimitPerDay(placement)};
    }
    return {.canWatchNow = limits.CanWatchNow(type),
            .hasVisibleCounter = limits.HasEnabledLimit(type),
            .remainingToday = limits.RemainingToday(type),
            .limitPerDay = limits.LimitPerDay(type)};
}

void CommitEffectiveWatch(RewardedAdsLimitationServices& limits, IPayerRvLimitPolicyService& payerLimits, RewardedType type,
                          PayerRvLimitPlacement placement) {
    if (payerLimits.IsOverrideActive(placement)) {
        payerLimits.CommitOneWatch(placement);
    } else {
        limits.CommitOneWatch(type);
    }
}

}
