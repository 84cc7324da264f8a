#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/TaskSource.h"
#include "Game/Services/Interface/Ui/CascadeEventAnimations.h"

namespace Game::LiveOps::CascadeEvents {

using Services::Ui::CascadeEventBarFillAnimationPayload;
using Services::Ui::CascadeEventMenuBarAnimationSettings;
using Services::Ui::CascadeEventMenuRewardsAnimationSettings;

// Plays the animations of the crown bar.
class CascadeEventsMenuAnimationController : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Engine::Task<> TriggerBarFillAnimation(CascadeEventMenuBarAnimationSettings settings,
                                           CascadeEventBarFillAnimationPayload payload);

    // Lets `resourceAmount` crowns or prizes fly, and ends when all have landed. Completes `firstReached` when the
    // first one lands, or at once if there are none.
    Engine::Task<> SpawnAndMoveRewardResource(std::string rewardImage, int32_t resourceAmount,
                                              CascadeEventMenuRewardsAnimationSettings settings,
                                              Engine::TaskSource<> firstReached);
};

}
