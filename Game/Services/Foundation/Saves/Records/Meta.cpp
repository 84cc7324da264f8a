/*
 * Lists the members of the town records, which keep the player's progress apart from the frozen
 * balance it is measured against. MetaData holds both sides, and they are linked by region and
 * object ids rather than by position.
 */
#include "Game/Services/Foundation/Saves/Records/Meta.h"

namespace Game::Services::Saves {

// A claimed XP reward is known only by its bit, so the order of `xpRewards` matters: with the
// first and third claimed, the mask is 1 + 4 = 5. `requires_` ends in an underscore because
// `requires` is a keyword since C++20.
RECORD_MEMBERS(MetaObjectData, "Game.Common.User.Models.Current.MetaObjectData", objectId, purchasedSteps)
RECORD_MEMBERS(MetaRegionRewardsData, "Game.Common.User.Models.Current.MetaRegionRewardsData", regionId,
               xpRewardsClaimedMask, regionRewardsClaimed)
RECORD_MEMBERS(FrozenObjectRequirementData, "Game.Common.User.Models.Current.FrozenObjectRequirementData", objectId, step)
RECORD_MEMBERS(FrozenObjectStepData, "Game.Common.User.Models.Current.FrozenObjectStepData", costStars, rewardXp, requires_)
RECORD_MEMBERS(FrozenObjectBalanceData, "Game.Common.User.Models.Current.FrozenObjectBalanceData", objectId, steps)
RECORD_MEMBERS(FrozenRewardGrantData, "Game.Common.User.Models.Current.FrozenRewardGrantData", type, amount)
RECORD_MEMBERS(FrozenXpRewardData, "Game.Common.User.Models.Current.FrozenXpRewardData", requiredXp, rewards)
RECORD_MEMBERS(FrozenRegionBalanceData, "Game.Common.User.Models.Current.FrozenRegionBalanceData", regionId, objects,
               xpRewards, completeRewards, sceneAssetKey, backgroundAssetKey, progressAssetKey, assetType)
RECORD_MEMBERS(MetaData, "Game.Common.User.Models.Current.MetaData", version, stars, currentXp, activeRegionId,
               activeRegionCompleted, objects, rewards, frozenRegions)

}
