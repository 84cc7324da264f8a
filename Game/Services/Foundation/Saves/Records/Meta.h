#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// The player's progress with one object of the active region, such as a house. The steps are bought in order.
struct MetaObjectData {
    std::optional<std::string> objectId;
    int32_t purchasedSteps = 0;

    RECORD(MetaObjectData);
};

struct MetaRegionRewardsData {
    std::optional<std::string> regionId;
    int64_t xpRewardsClaimedMask = 0;  // one bit per entry of FrozenRegionBalanceData::xpRewards
    bool regionRewardsClaimed = false;

    RECORD(MetaRegionRewardsData);
};

// A condition for buying a step: the player must already have bought `step` steps of another object.
struct FrozenObjectRequirementData {
    std::optional<std::string> objectId;
    int32_t step = 0;

    RECORD(FrozenObjectRequirementData);
};

struct FrozenObjectStepData {
    int32_t costStars = 0;
    int32_t rewardXp = 0;
    std::vector<FrozenObjectRequirementData> requires_;

    RECORD(FrozenObjectStepData);
};

struct FrozenObjectBalanceData {
    std::optional<std::string> objectId;
    std::vector<FrozenObjectStepData> steps;

    RECORD(FrozenObjectBalanceData);
};

struct FrozenRewardGrantData {
    int32_t type = 0;  // value of the enum RewardType
    int32_t amount = 0;

    RECORD(FrozenRewardGrantData);
};

// A reward for reaching a number of experience points (XP) in the region.
struct FrozenXpRewardData {
    int32_t requiredXp = 0;
    std::vector<FrozenRewardGrantData> rewards;

    RECORD(FrozenXpRewardData);
};

// The configuration that a region had when the player entered it. Later configurations no longer affect this region.
struct FrozenRegionBalanceData {
    std::optional<std::string> regionId;
    std::vector<FrozenObjectBalanceData> objects;
    std::vector<FrozenXpRewardData> xpRewards;
    std::vector<FrozenRewardGrantData> completeRewards;
    std::optional<std::string> sceneAssetKey;
    std::optional<std::string> backgroundAssetKey;
    std::optional<std::string> progressAssetKey;
    std::optional<std::string> assetType;  // "Addressable": the scene is part of the game; otherwise downloaded

    RECORD(FrozenRegionBalanceData);
};

// The town that the player builds with stars.
struct MetaData {
    int32_t version = 0;  // format of this record; 0 until something has been built
    int32_t stars = 0;
    int32_t currentXp = 0;
    std::optional<std::string> activeRegionId;
    bool activeRegionCompleted = false;
    std::vector<MetaObjectData> objects;
    std::vector<MetaRegionRewardsData> rewards;
    std::vector<FrozenRegionBalanceData> frozenRegions;

    RECORD(MetaData);
};

}
