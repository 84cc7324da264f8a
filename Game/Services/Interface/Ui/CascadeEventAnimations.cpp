#include "Game/Services/Interface/Ui/CascadeEventAnimations.h"

namespace Game::Services::Ui {

RECORD_MEMBERS(CascadeEventMenuBarAnimationSettings, "CascadeEventMenuBarAnimationSettings", barRect, progressText,
               barFillFx, barFillDuration, barResetFillDuration, barFillEase, maxProgressBarWidth)
RECORD_MEMBERS(CascadeEventMenuRewardsAnimationSettings, "CascadeEventMenuRewardsAnimationSettings", startPosition,
               targetPosition, rewardTemplate, parent, scatterRadius, scatterDuration, minRewardScale, maxRewardScale,
               minRewardRandomRange, maxRewardRandomRange, spawnDelay, flyDuration, flyDelay, targetRewardGetFX)
RECORD_MEMBERS(CascadeEventBarRewardChangeAnimationTrigger, "CascadeEventBarRewardChange")
RECORD_MEMBERS(DynamicRewardView, "DynamicReward", shouldChangeRewardImage, rewardImage)

}
