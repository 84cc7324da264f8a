#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/TaskSource.h"
#include "Game/Services/Interface/Ui/CascadeEventAnimations.h"

namespace Game::LiveOps::CascadeEvents {

using Services::Ui::CascadeEventBarFillAnimationPayload;
using Services::Ui::CascadeEventMenuBarAnimationSettings;
using Services::Ui::CascadeEventMenuRewardsAnimationSettings;

// Plays the animations of the crown bar: the bar fills, and crowns or prizes burst out of one place and fly to another.
class CascadeEventsMenuAnimationController : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Engine::Task<> TriggerBarFillAnimation(CascadeEventMenuBarAnimationSettings settings,
                                           CascadeEventBarFillAnimationPayload payload);

    // Ends when all crowns or prizes have landed. `firstReached` is completed when the first one has landed, or at once
    // if nothing flies.
    Engine::Task<> SpawnAndMoveRewardResource(std::string rewardImage, int32_t resourceAmount,
                                              CascadeEventMenuRewardsAnimationSettings settings,
                                              Engine::TaskSource<> firstReached);
};

}
