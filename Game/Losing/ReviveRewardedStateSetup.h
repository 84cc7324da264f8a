#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Losing/BasePreLosePopupView.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"

namespace Game::Losing {

using Services::Ads::PayerRvLimitPlacement;

// How often a level can still be continued today for watching an advertisement. Players who have paid lately may have another
// limit at each place; without a place the usual one holds.
class ReviveRewardedStateSetup : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    using Placement = std::optional<PayerRvLimitPlacement>;

    // Shows the button with what is left beside others, if there is anything left and `additionalCondition` holds.
    void Apply(IRewardedLoseView& view, bool additionalCondition, Placement placement) const;
    Services::Ads::EffectiveRvLimit ResolveEffectiveRvLimit(Placement placement) const;
    // -1 without a limit.
    int32_t RemainingToday(Placement placement) const { return ResolveEffectiveRvLimit(placement).remainingToday; }
    void CommitWatch(Placement placement) const;
};

}
