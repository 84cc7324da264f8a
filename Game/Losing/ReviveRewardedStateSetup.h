#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Losing/BasePreLosePopupView.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"

namespace Game::Losing {

using Services::Ads::PayerRvLimitPlacement;

// Checks how often the player can still continue a level today by watching an ad. For players who have recently paid, a
// placement can have its own limit. In all other cases, the general limit applies.
class ReviveRewardedStateSetup : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    using Placement = std::optional<PayerRvLimitPlacement>;

    // Shows the button for an ad if the limit allows another ad and `additionalCondition` is true. Otherwise, the
    // button stays as it is. Also shows or hides the number of ads that are left today.
    void Apply(IRewardedLoseView& view, bool additionalCondition, Placement placement) const;
    Services::Ads::EffectiveRvLimit ResolveEffectiveRvLimit(Placement placement) const;
    // Negative if the limit is disabled, or if it was lowered after the player had watched ads.
    int32_t RemainingToday(Placement placement) const { return ResolveEffectiveRvLimit(placement).remainingToday; }
    void CommitWatch(Placement placement) const;
};

}
