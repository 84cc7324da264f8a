#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// How far one object of the region is.
struct MetaObjectData {
    std::optional<std::string> objectId;  // The object
    int32_t purchasedSteps = 0;  // How many of the object's steps have been bought

    RECORD(MetaObjectData);
};

// What was claimed in one region.
struct MetaRegionRewardsData {
    std::optional<std::string> regionId;  // The region
    int64_t xpRewardsClaimedMask = 0;  // Bit i (0 to 63) set when entry i of the region's xpRewards has been claimed
    bool regionRewardsClaimed = false;  // The region's completion rewards have been claimed

    RECORD(MetaRegionRewardsData);
};

// Another object that has to be so far first.
struct FrozenObjectRequirementData {
    std::optional<std::string> objectId;  // Another object of the same region
    int32_t step = 0;  // The condition holds when at least this many steps of that object have been bought

    RECORD(FrozenObjectRequirementData);
};

// One step of building it.
struct FrozenObjectStepData {
    int32_t costStars = 0;  // Stars the step costs
    int32_t rewardXp = 0;  // Experience the step gives when bought
    std::vector<FrozenObjectRequirementData> requires_;  // Conditions that must all hold before the step can be bought

    RECORD(FrozenObjectStepData);
};

// One of its objects.
struct FrozenObjectBalanceData {
    std::optional<std::string> objectId;  // The object
    std::vector<FrozenObjectStepData> steps;  // The object's steps, in the order in which they are bought

    RECORD(FrozenObjectBalanceData);
};

// One reward.
struct FrozenRewardGrantData {
    // A RewardType
    int32_t type = 0;
    int32_t amount = 0;  // The amount

    RECORD(FrozenRewardGrantData);
};

// A reward for experience gathered in the region.
struct FrozenXpRewardData {
    // Experience gathered in the region (the sum of rewardXp of its bought steps) needed to claim it
    int32_t requiredXp = 0;
    std::vector<FrozenRewardGrantData> rewards;  // What the reward grants

    RECORD(FrozenXpRewardData);
};

// A region as it was configured when the player first entered it.
struct FrozenRegionBalanceData {
    std::optional<std::string> regionId;  // The region
    std::vector<FrozenObjectBalanceData> objects;  // The region's objects
    std::vector<FrozenXpRewardData> xpRewards;  // The region's experience rewards
    std::vector<FrozenRewardGrantData> completeRewards;  // Rewards for completing the region
    std::optional<std::string> sceneAssetKey;  // Asset key of the region's scene
    std::optional<std::string> backgroundAssetKey;  // Asset key of the region's background
    std::optional<std::string> progressAssetKey;  // Asset key of the region's progress asset
    std::optional<std::string> assetType;  // Where the three assets come from, as the name of a RegionAssetType member

    RECORD(FrozenRegionBalanceData);
};

// The map that is built with stars. Version 0 means that nothing has been built yet.
struct MetaData {
    // 0 means no meta progress has been saved yet, and the meta game then starts from its initial state
    int32_t version = 0;
    int32_t stars = 0;  // The player's stars, the currency spent on meta steps
    int32_t currentXp = 0;  // Experience gathered in the meta game
    std::optional<std::string> activeRegionId;  // Id of the region being rebuilt
    bool activeRegionCompleted = false;  // The active region has been completed
    std::vector<MetaObjectData> objects;  // Purchased steps of the objects of the active region, one entry per object
    // Reward state of each region the player has started, one entry per region
    std::vector<MetaRegionRewardsData> rewards;
    // The frozen balance of every region entered so far, in the order of freezing
    std::vector<FrozenRegionBalanceData> frozenRegions;

    RECORD(MetaData);
};

}
