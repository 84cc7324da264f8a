#pragma once

#include <string>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

// What can be built, what it costs and what it brings. Nobody changes any of it while the game runs.
namespace Game::Town {

using RewardGrant = Services::Rewards::GameRewardEntry;

// Another object of the region has to be so far.
struct ObjectRequirement {
    std::string objectId;
    int32_t step = 0;
};

struct ObjectStepBalance {
    int32_t costStars = 0;
    int32_t rewardXp = 0;
    std::vector<ObjectRequirement> requires_;
};

// Something that is built in steps, such as a house.
struct ObjectBalance {
    std::string objectId;
    std::vector<ObjectStepBalance> steps;  // in the order in which they are bought
    int32_t StepsCount() const { return static_cast<int32_t>(steps.size()); }
};

struct XpRewardBalance {
    int32_t requiredXp = 0;
    std::vector<RewardGrant> rewards;
};

struct RegionBalance {
    // Throws std::invalid_argument if something has no name.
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

// All regions, in the order in which they are built. Those that the player has seen come first.
struct MetaBalance {
    int32_t unlockLevel = 0;
    std::vector<RegionBalance> regions;

    // Null if there is none of that name.
    const RegionBalance* Find(std::string_view regionId) const;
    // -1 if there is none.
    int32_t IndexOfRegion(std::string_view regionId) const;
};

std::string ToString(const RewardGrant& grant);

// The member of `list` whose `id` is that one, or null. The last one counts if there are several.
template <class List, class Id>
auto* FindById(List& list, Id id, std::string_view wanted) {
    for (auto i = list.rbegin(); i != list.rend(); ++i) {
        if ((*i).*id == wanted) return &*i;
    }
    return static_cast<decltype(&*list.rbegin())>(nullptr);
}

}
