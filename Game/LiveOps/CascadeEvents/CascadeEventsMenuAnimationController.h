#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/TaskSource.h"
#include "Game/Services/Interface/Ui/CascadeEventAnimations.h"

namespace Game::LiveOps::CascadeEvents {

using Services::Ui::CascadeEventBarFillAnimationPayload;
using Services::Ui::CascadeEventMenuBarAnimationSettings;
using Services::Ui::CascadeEventMenuRewardsAnimationSettings;

// Moves what the bar of crowns shows: it fills, and things burst out of one place and fly to another.
class CascadeEventsMenuAnimationController : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Engine::Task<> TriggerBarFillAnimation(CascadeEventMenuBarAnimationSettings settings,
                                           CascadeEventBarFillAnimationPayload payload);

    // Ends when all have landed. `firstReached` is done when the first one has, or none will.
    Engine::Task<> SpawnAndMoveRewardResource(std::string rewardImage, int32_t resourceAmount,
                                              CascadeEventMenuRewardsAnimationSettings settings,
                                              Engine::TaskSource<> firstReached);
};

}
