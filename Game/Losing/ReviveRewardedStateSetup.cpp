#include "Game/Losing/ReviveRewardedStateSetup.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"

namespace Game::Losing {

using namespace Services::Ads;

void ReviveRewardedStateSetup::Apply(IRewardedLoseView& view, bool additionalCondition, Placement placement) const {
    const auto& ads = Get<Services::Configuration::AdsConfigs>();
    const EffectiveRvLimit limit = ResolveEffectiveRvLimit(placement);
    view.SetLimitRewardedCounterStatus(limit.hasVisibleCounter && ads.reviveCounterEnable);
    if (limit.canWatchNow && additionalCondition) view.SetLimitRewardedState(limit.remainingToday, limit.limitPerDay);
}

EffectiveRvLimit ReviveRewardedStateSetup::ResolveEffectiveRvLimit(Placement placement) const {
    auto& limits = Get<RewardedAdsLimitationServices>();
    if (placement) {
        return Services::Ads::ResolveEffectiveRvLimit(limits, Get<IPayerRvLimitPolicyService>(), RewardedType::Revive,
                                                      *placement);
    }
    return {.canWatchNow = limits.CanWatchNow(RewardedType::Revive),
            .hasVisibleCounter = limits.HasEnabledLimit(RewardedType::Revive),
            .remainingToday = limits.RemainingToday(RewardedType::Revive),
            .limitPerDay = limits.LimitPerDay(RewardedType::Revive)};
}

void ReviveRewardedStateSetup::CommitWatch(Placement placement) const {
    auto& limits = Get<RewardedAdsLimitationServices>();
    if (!placement) return limits.CommitOneWatch(RewardedType::Revive);
    CommitEffectiveWatch(limits, Get<IPayerRvLimitPolicyService>(), RewardedType::Revive, *placement);
}

}
