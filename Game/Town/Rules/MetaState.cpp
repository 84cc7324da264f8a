#include "Game/Town/Rules/MetaState.h"

#include <algorithm>

#include "Modules/Logging/Fill.h"

namespace Game::Town {

using Velmora::Logging::Fill;

bool RegionRewardsState::IsXpRewardClaimed(int32_t index) const {
    return index >= 0 && index < MaxXpRewards && (static_cast<uint64_t>(xpRewardsClaimedMask) >> index & 1) != 0;
}

void RegionRewardsState::ClaimXpReward(int32_t index) {
    const auto mask = static_cast<uint64_t>(xpRewardsClaimedMask) | uint64_t{1}
                                                                        << (static_cast<uint32_t>(index) % MaxXpRewards);
    xpRewardsClaimedMask = static_cast<int64_t>(mask);
}

MetaState::MetaState(int32_t xp, std::optional<ActiveRegionState> region, std::vector<RegionRewardsState> claimed)
    : currentXp(xp), rewards(std::move(claimed)) {
    if (region) SetActiveRegion(std::move(*region));
}

void MetaState::SetActiveRegion(ActiveRegionState region) {
    if (!FindRewards(region.regionId)) rewards.push_back({.regionId = region.regionId});
    active = std::move(region);
}

ActiveRegionState CreateRegionState(const RegionBalance& balance, const std::vector<ObjectState>& purchased,
                                    bool isCompleted) {
    ActiveRegionState region{.regionId = balance.regionId,
                             .isCompleted = isCompleted,
                             .steps = {.total = balance.totalSteps},
                             .xp = {.total = balance.totalXp}};
    for (const ObjectBalance& object : balance.objects) {
        const ObjectState* saved = FindById(purchased, &ObjectState::objectId, object.objectId);
        const int32_t steps = std::clamp(saved ? saved->purchasedSteps : 0, 0, object.StepsCount());
        region.objects.push_back({object.objectId, steps});
        region.steps.current += steps;
        for (int32_t i = 0; i < steps; ++i) region.xp.current += object.steps[i].rewardXp;
    }
    return region;
}

MetaState CreateInitialState(const MetaBalance& balance) {
    MetaState state;
    if (!balance.regions.empty()) state.SetActiveRegion(CreateRegionState(balance.regions.front()));
    return state;
}

RegionStatus GetRegionStatus(const MetaState& state, const MetaBalance& balance, std::string_view regionId) {
    if (!state.active || regionId.empty()) return RegionStatus::Locked;
    if (state.active->regionId == regionId) {
        return state.active->isCompleted ? RegionStatus::Completed : RegionStatus::Active;
    }
    const int32_t index = balance.IndexOfRegion(regionId);
    return index >= 0 && index < balance.IndexOfRegion(state.active->regionId) ? RegionStatus::Completed
                                                                               : RegionStatus::Locked;
}

bool IsBuilt(const MetaState& state, const MetaBalance& balance, std::string_view regionId, std::string_view objectId) {
    const RegionStatus status = GetRegionStatus(state, balance, regionId);
    if (status != RegionStatus::Active) return status == RegionStatus::Completed;
    const RegionBalance* region = balance.Find(regionId);
    const ObjectBalance* steps = region ? region->Find(objectId) : nullptr;
    const ObjectState* object = state.active->Find(objectId);
    return steps && object && object->purchasedSteps >= steps->StepsCount();
}

bool AreRequirementsMet(const ActiveRegionState& region, const ObjectStepBalance& step) {
    return std::ranges::all_of(step.requires_, [&](const ObjectRequirement& requirement) {
        const ObjectState* object = region.Find(requirement.objectId);
        return object && object->purchasedSteps >= requirement.step;
    });
}

RegionRemainingWork GetRemainingWork(const ActiveRegionState& region, const RegionBalance& balance) {
    RegionRemainingWork work;
    for (const ObjectState& object : region.objects) {
        const ObjectBalance* steps = balance.Find(object.objectId);
        for (int32_t i = object.purchasedSteps; steps && i < steps->StepsCount(); ++i) {
            ++work.steps;
            work.costStars += steps->steps[i].costStars;
            work.rewardXp += steps->steps[i].rewardXp;
        }
    }
    return work;
}

template <class List>
static std::string Join(const List& list, std::string_view between) {
    std::string text;
    for (const auto& entry : list) text += (text.empty() ? "" : std::string(between)) + ToString(entry);
    return text;
}

std::string ToString(const ObjectState& object) { return Fill("{0}[{1}]", {object.objectId, object.purchasedSteps}); }

std::string ToString(const ActiveRegionState& region) {
    return Fill("regionId: {0}, \nisCompleted: {1}, \nsteps: {2}/{3}, \nxp: {4}/{5}, \nobjects: {6}",
                {region.regionId, region.isCompleted ? "True" : "False", region.steps.current, region.steps.total,
                 region.xp.current, region.xp.total, Join(region.objects, ", ")});
}

std::string ToString(const RegionRewardsState& rewards) {
    return Fill("{0} -> xpRewardsClaimedMask: {1}, regionRewardsClaimed: {2}",
                {rewards.regionId, rewards.xpRewardsClaimedMask, rewards.regionRewardsClaimed ? "True" : "False"});
}

std::string ToString(const MetaState& state) {
    return Fill("currentXp: {0}, \nactiveRegion:\n{1}, \nrewards:\n{2}\n\n",
                {state.currentXp, state.active ? ToString(*state.active) : "none",
                 state.rewards.empty() ? "none" : Join(state.rewards, ",\n")});
}

std::string ToString(const RegionRemainingWork& work) {
    return Fill("steps: {0}, cost: {1}★, xp: +{2}", {work.steps, work.costStars, work.rewardXp});
}

}
