#pragma once

#include <string>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

// The objects that can be built in the town, their prices and their rewards. Constant while the game runs.
namespace Game::Town {

using RewardGrant = Services::Rewards::GameRewardEntry;

// Another object of the region, and the number of its steps that must be bought first.
struct ObjectRequirement {
    std::string objectId;
    int32_t step = 0;
};

struct ObjectStepBalance {
    int32_t costStars = 0;
    int32_t rewardXp = 0;
    std::vector<ObjectRequirement> requires_;
};

struct ObjectBalance {
    std::string objectId;
    std::vector<ObjectStepBalance> steps;
    int32_t StepsCount() const { return static_cast<int32_t>(steps.size()); }
};

struct XpRewardBalance {
    int32_t requiredXp = 0;
    std::vector<RewardGrant> rewards;
};

struct RegionBalance {
    // Throws std::invalid_argument if an id is empty.
    RegionBalance(std::string regionId, std::vector<ObjectBalance> objects, std::vector<XpRewardBalance> xpRewards,
                  std::vector<RewardGrant> completeRewards);

    const ObjectBalance* Find(std::string_view objectId) const;

    std::string regionId;
    std::vector<ObjectBalance> objects;
    std::vector<XpRewardBalance> xpRewards;
    std::vector<RewardGrant> completeRewards;
    int32_t totalSteps = 0;
    int32_t totalXp = 0;
};

// All regions in the order in which they are built. If a new configuration changes the order, the regions that the
// player has entered still come first.
struct MetaBalance {
    int32_t unlockLevel = 0;
    std::vector<RegionBalance> regions;

    const RegionBalance* Find(std::string_view regionId) const;
    // -1 if there is no such region.
    int32_t IndexOfRegion(std::string_view regionId) const;
};

// At each visit to the finished town, `stars` are exchanged for `coins` if the player has enough. 0 switches this off.
struct StarExchangeConfig {
    int32_t stars = 0;
    int32_t coins = 0;
    RECORD(StarExchangeConfig);
};

std::string ToString(const RewardGrant& grant);

// Returns the last element if several have the same id.
template <class List, class Id>
auto* FindById(List& list, Id id, std::string_view wanted) {
    for (auto i = list.rbegin(); i != list.rend(); ++i) {
        if ((*i).*id == wanted) return &*i;
    }
    return static_cast<decltype(&*list.rbegin())>(nullptr);
}

}
