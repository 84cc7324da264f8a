#pragma once

#include <optional>

#include "Game/Town/Rules/MetaBalance.h"

// The player's progress in the town. MetaReducer changes a copy of it, which MetaService then publishes. Other code
// only reads it.
namespace Game::Town {

struct ObjectState {
    std::string objectId;
    int32_t purchasedSteps = 0;
};

struct Progression {
    int32_t current = 0;
    int32_t total = 0;
};

// The region that is being built, or the last one after the whole town is completed. The regions before it are completed,
// those after it are locked.
struct ActiveRegionState {
    std::string regionId;
    bool isCompleted = false;
    Progression steps;
    Progression xp;
    std::vector<ObjectState> objects;  // one for each object of the region, in the same order

    ObjectState* Find(std::string_view objectId) { return FindById(objects, &ObjectState::objectId, objectId); }
    const ObjectState* Find(std::string_view objectId) const { return FindById(objects, &ObjectState::objectId, objectId); }
};

struct RegionRewardsState {
    static constexpr int32_t MaxXpRewards = 64;

    std::string regionId;
    int64_t xpRewardsClaimedMask = 0;
    bool regionRewardsClaimed = false;

    bool IsXpRewardClaimed(int32_t index) const;
    void ClaimXpReward(int32_t index);
};

struct MetaState {
    MetaState() = default;
    MetaState(int32_t xp, std::optional<ActiveRegionState> region, std::vector<RegionRewardsState> claimed);

    int32_t currentXp = 0;  // of all regions
    std::optional<ActiveRegionState> active;
    std::vector<RegionRewardsState> rewards;

    std::string ActiveRegionId() const { return active ? active->regionId : std::string(); }
    void SetActiveRegion(ActiveRegionState region);
    RegionRewardsState* FindRewards(std::string_view regionId) {
        return FindById(rewards, &RegionRewardsState::regionId, regionId);
    }
    const RegionRewardsState* FindRewards(std::string_view regionId) const {
        return FindById(rewards, &RegionRewardsState::regionId, regionId);
    }
};

// Creates the state of a region from the number of steps bought for each object. Corrects numbers that are impossible
// according to `balance`, the region's configuration.
ActiveRegionState CreateRegionState(const RegionBalance& balance, const std::vector<ObjectState>& purchased = {},
                                    bool isCompleted = false);

MetaState CreateInitialState(const MetaBalance& balance);

enum class RegionStatus : int32_t { Locked, Active, Completed };
RegionStatus GetRegionStatus(const MetaState& state, const MetaBalance& balance, std::string_view regionId);

// Whether all steps of an object are bought.
bool IsBuilt(const MetaState& state, const MetaBalance& balance, std::string_view regionId, std::string_view objectId);

bool AreRequirementsMet(const ActiveRegionState& region, const ObjectStepBalance& step);

struct RegionRemainingWork {
    int32_t steps = 0;
    int32_t costStars = 0;
    int32_t rewardXp = 0;
    bool IsEmpty() const { return steps == 0; }
};
RegionRemainingWork GetRemainingWork(const ActiveRegionState& region, const RegionBalance& balance);

std::string ToString(const ObjectState& object);
std::string ToString(const ActiveRegionState& region);
std::string ToString(const RegionRewardsState& rewards);
std::string ToString(const MetaState& state);
std::string ToString(const RegionRemainingWork& work);

}
