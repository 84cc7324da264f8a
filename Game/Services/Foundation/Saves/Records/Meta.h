#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// How far one object of the region is. Its steps are bought in their order.
struct MetaObjectData {
    std::optional<std::string> objectId;
    int32_t purchasedSteps = 0;

    RECORD(MetaObjectData);
};

// What was claimed in one region.
struct MetaRegionRewardsData {
    std::optional<std::string> regionId;
    int64_t xpRewardsClaimedMask = 0;  // one bit for each of its `xpRewards`
    bool regionRewardsClaimed = false;

    RECORD(MetaRegionRewardsData);
};

// Another object of the region, of which so many steps have to be bought first.
struct FrozenObjectRequirementData {
    std::optional<std::string> objectId;
    int32_t step = 0;

    RECORD(FrozenObjectRequirementData);
};

// One step of building an object.
struct FrozenObjectStepData {
    int32_t costStars = 0;
    int32_t rewardXp = 0;
    std::vector<FrozenObjectRequirementData> requires_;

    RECORD(FrozenObjectStepData);
};

// An object, and the steps in which it is built.
struct FrozenObjectBalanceData {
    std::optional<std::string> objectId;
    std::vector<FrozenObjectStepData> steps;

    RECORD(FrozenObjectBalanceData);
};

// One reward.
struct FrozenRewardGrantData {
    int32_t type = 0;  // a RewardType
    int32_t amount = 0;

    RECORD(FrozenRewardGrantData);
};

// A reward for experience gathered in the region.
struct FrozenXpRewardData {
    int32_t requiredXp = 0;
    std::vector<FrozenRewardGrantData> rewards;

    RECORD(FrozenXpRewardData);
};

// A region as it was configured when the player first entered it.
struct FrozenRegionBalanceData {
    std::optional<std::string> regionId;
    std::vector<FrozenObjectBalanceData> objects;
    std::vector<FrozenXpRewardData> xpRewards;
    std::vector<FrozenRewardGrantData> completeRewards;
    std::optional<std::string> sceneAssetKey;
    std::optional<std::string> backgroundAssetKey;
    std::optional<std::string> progressAssetKey;
    std::optional<std::string> assetType;  // where the three are found: the name of a RegionAssetType

    RECORD(FrozenRegionBalanceData);
};

// The map that is built with stars.
struct MetaData {
    int32_t version = 0;  // 0 as long as nothing has been built
    int32_t stars = 0;
    int32_t currentXp = 0;
    std::optional<std::string> activeRegionId;
    bool activeRegionCompleted = false;
    std::vector<MetaObjectData> objects;  // of the active region
    std::vector<MetaRegionRewardsData> rewards;
    std::vector<FrozenRegionBalanceData> frozenRegions;

    RECORD(MetaData);
};

}
