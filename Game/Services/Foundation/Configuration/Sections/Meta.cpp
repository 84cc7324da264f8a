#include "Game/Services/Foundation/Configuration/Sections/Meta.h"

namespace Game::Services::Configuration {

RECORD_MEMBERS(MetaRegionCatalogEntryConfig, "Game.Services.Configuration.MetaRegionCatalogEntryConfig", regionId, configRef)
RECORD_MEMBERS(MetaRegionCatalogConfig, "Game.Services.Configuration.MetaRegionCatalogConfig", unlockLevel, regions)
RECORD_MEMBERS(MetaRegionBalanceRequireConfig, "Game.Services.Configuration.MetaRegionBalanceRequireConfig", objectId, step)
RECORD_MEMBERS(MetaRegionBalanceObjectStepConfig, "Game.Services.Configuration.MetaRegionBalanceObjectStepConfig", costStars,
               rewardXp, requires_)
RECORD_MEMBERS(MetaRegionBalanceObjectConfig, "Game.Services.Configuration.MetaRegionBalanceObjectConfig", objectId, steps)
RECORD_MEMBERS(MetaRegionBalanceXpRewardConfig, "Game.Services.Configuration.MetaRegionBalanceXpRewardConfig", requiredXp,
               rewards)
RECORD_MEMBERS(MetaRegionBalanceConfig, "Game.Services.Configuration.MetaRegionBalanceConfig", regionAssetKey,
               backgroundAssetKey, progressAssetKey, assetType, objects, regionRewards, xpRewards)
RECORD_MEMBERS(MetaRegionBalanceConfigTable, "Game.Services.Configuration.MetaRegionBalanceConfigTable", keys, configs)
RECORD_MEMBERS(RewardConfigEntry, "Game.Services.Configuration.RewardConfigEntry", Type, Amount)
RECORD_MEMBERS(UnlockConditionConfig, "Game.Services.Configuration.UnlockConditionConfig", BuildingId, RequiredLevel)
RECORD_MEMBERS(BuildingLevelConfig, "Game.Services.Configuration.BuildingLevelConfig", Level, CostStars, RewardXp,
               UnlockConditions)
RECORD_MEMBERS(BuildingConfig, "Game.Services.Configuration.BuildingConfig", BuildingId, Levels)
RECORD_MEMBERS(SceneConfig, "Game.Services.Configuration.SceneConfig", SceneId, UnlockXp, Buildings, SceneCompleteRewards)
RECORD_MEMBERS(XpRoadRewardsConfig, "Game.Services.Configuration.XpRoadRewardsConfig", RequiredXp, Rewards)
RECORD_MEMBERS(MetaConfig, "Game.Services.Configuration.MetaConfig", UnlockLevel, PreloadScenePercent, Scenes, RoadRewards)

}
