#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

// The town that the player builds with the stars of won levels.
namespace Game::Services::Configuration {

struct MetaRegionCatalogEntryConfig {
    std::string regionId;
    std::string configRef;  // key of the region in MetaRegionBalanceConfigTable
    RECORD(MetaRegionCatalogEntryConfig);
};

// The regions in the order in which the player builds them.
struct MetaRegionCatalogConfig {
    int32_t unlockLevel = 0;
    std::vector<MetaRegionCatalogEntryConfig> regions;
    RECORD(MetaRegionCatalogConfig);
};

struct MetaRegionBalanceRequireConfig {
    std::string objectId;
    int32_t step = 0;
    RECORD(MetaRegionBalanceRequireConfig);
};

struct MetaRegionBalanceObjectStepConfig {
    int32_t costStars = 0;
    int32_t rewardXp = 0;
    std::vector<MetaRegionBalanceRequireConfig> requires_;  // steps of other objects that must be built before this one
    RECORD(MetaRegionBalanceObjectStepConfig);
};

struct MetaRegionBalanceObjectConfig {
    std::string objectId;
    std::vector<MetaRegionBalanceObjectStepConfig> steps;
    RECORD(MetaRegionBalanceObjectConfig);
};

struct MetaRegionBalanceXpRewardConfig {
    int32_t requiredXp = 0;
    std::vector<Rewards::ConfigRewardEntry> rewards;
    RECORD(MetaRegionBalanceXpRewardConfig);
};

struct MetaRegionBalanceConfig {
    std::string regionAssetKey;
    std::string backgroundAssetKey;
    std::string progressAssetKey;
    std::string assetType;  // "Addressable": shipped with the application; otherwise downloaded
    std::vector<MetaRegionBalanceObjectConfig> objects;
    std::vector<Rewards::ConfigRewardEntry> regionRewards;
    std::vector<MetaRegionBalanceXpRewardConfig> xpRewards;
    RECORD(MetaRegionBalanceConfig);
};

// A table of key-value pairs: `keys[i]` belongs to `configs[i]`.
struct MetaRegionBalanceConfigTable {
    std::vector<std::string> keys;
    std::vector<MetaRegionBalanceConfig> configs;
    RECORD(MetaRegionBalanceConfigTable);
};

// The records below belong to the old town (Game/OldTown), which is switched off by default. Their members start with
// capitals, as in the configuration file.
struct RewardConfigEntry {
    std::string Type;
    int32_t Amount = 0;
    RECORD(RewardConfigEntry);
};

struct UnlockConditionConfig {
    std::string BuildingId;
    int32_t RequiredLevel = 0;
    RECORD(UnlockConditionConfig);
};

struct BuildingLevelConfig {
    int32_t Level = 0;
    int32_t CostStars = 0;
    int32_t RewardXp = 0;
    std::vector<UnlockConditionConfig> UnlockConditions;
    RECORD(BuildingLevelConfig);
};

struct BuildingConfig {
    std::string BuildingId;
    std::vector<BuildingLevelConfig> Levels;
    RECORD(BuildingConfig);
};

struct SceneConfig {
    std::string SceneId;
    int32_t UnlockXp = 0;
    std::vector<BuildingConfig> Buildings;
    std::vector<RewardConfigEntry> SceneCompleteRewards;
    RECORD(SceneConfig);
};

struct XpRoadRewardsConfig {
    int32_t RequiredXp = 0;
    std::vector<RewardConfigEntry> Rewards;
    RECORD(XpRoadRewardsConfig);
};

struct MetaConfig {
    int32_t UnlockLevel = 0;
    float PreloadScenePercent = 0;  // 0 to 1: share of a scene's XP at which the next scene is downloaded
    std::vector<SceneConfig> Scenes;
    std::vector<XpRoadRewardsConfig> RoadRewards;
    RECORD(MetaConfig);
};

}
