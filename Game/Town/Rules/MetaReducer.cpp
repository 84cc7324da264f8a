#include "Game/Town/Rules/MetaReducer.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::Town {

using enum MetaDomainEventType;

static MetaReducerResult Reject(MetaDomainEvent rejection) { return {.rejection = std::move(rejection)}; }

std::string ToString(const MetaDomainEvent& event) {
    std::string text(Engine::NameOf(event.type));
    if (!event.regionId.empty()) text += "_" + event.regionId;
    if (!event.objectId.empty()) text += "_" + event.objectId;
    if (event.index) text += "_" + std::to_string(*event.index);
    return text;
}

const RegionBalance* MetaReducer::FindRegionToBuild(const MetaState& state, std::string_view regionId) const {
    if (!state.active || state.active->regionId != regionId || state.active->isCompleted) return nullptr;
    return m_balance.Find(regionId);
}

MetaReducerResult MetaReducer::PurchaseObject(MetaState& state, const std::string& regionId, const std::string& objectId,
                                              int32_t starsBalance) const {
    const RegionBalance* balance = FindRegionToBuild(state, regionId);
    if (!balance) return Reject({PurchaseObject_RegionIsNotActive, regionId});
    ObjectState* object = state.active->Find(objectId);
    const ObjectBalance* steps = balance->Find(objectId);
    if (!object || !steps) return Reject({PurchaseObject_NoKey, regionId, objectId});

    const int32_t next = object->purchasedSteps;
    if (next >= steps->StepsCount()) return Reject({PurchaseObject_AlreadyPurchased, regionId, objectId, next});
    const ObjectStepBalance& step = steps->steps[next];
    if (!AreRequirementsMet(*state.active, step)) return Reject({PurchaseObject_NotAvailable, regionId, objectId, next});
    if (starsBalance < step.costStars) return Reject({PurchaseObject_NotEnoughStars, regionId, objectId, next});

    ++object->purchasedSteps;
    Advance(state, *balance, step.rewardXp);
    return {.spentStars = step.costStars};
}

MetaReducerResult MetaReducer::CompleteRegion(MetaState& state, const std::string& regionId, int32_t starsBalance) const {
    const RegionBalance* balance = FindRegionToBuild(state, regionId);
    if (!balance) return Reject({CompleteRegion_RegionIsNotActive, regionId});
    const RegionRemainingWork work = GetRemainingWork(*state.active, *balance);
    if (starsBalance < work.costStars) return Reject({CompleteRegion_NotEnoughStars, regionId});

    for (ObjectState& object : state.active->objects) {
        if (const ObjectBalance* steps = balance->Find(object.objectId)) object.purchasedSteps = steps->StepsCount();
    }
    Advance(state, *balance, work.rewardXp);
    return {.spentStars = work.costStars};
}

void MetaReducer::Advance(MetaState& state, const RegionBalance& balance, int32_t rewardXp) const {
    state.currentXp += rewardXp;
    state.active = CreateRegionState(balance, state.active->objects);
    state.active->isCompleted = state.active->steps.current >= state.active->steps.total;
    TryOpenNextRegion(state);
}

void MetaReducer::TryOpenNextRegion(MetaState& state) const {
    if (!state.active || !state.active->isCompleted) return;
    const int32_t index = m_balance.IndexOfRegion(state.active->regionId);
    if (index < 0 || index + 1 >= static_cast<int32_t>(m_balance.regions.size())) return;
    state.SetActiveRegion(CreateRegionState(m_balance.regions[index + 1]));
}

MetaReducerResult MetaReducer::ClaimXpReward(MetaState& state, const std::string& regionId, int32_t index) const {
    const RegionStatus status = GetRegionStatus(state, m_balance, regionId);
    RegionRewardsState* rewards = state.FindRewards(regionId);
    const RegionBalance* balance = m_balance.Find(regionId);
    if (status == RegionStatus::Locked || !rewards || !balance) return Reject({ClaimXpReward_RegionNotFound, regionId});
    if (index < 0 || index >= RegionRewardsState::MaxXpRewards || index >= static_cast<int32_t>(balance->xpRewards.size())) {
        return Reject({ClaimXpReward_InvalidIndex, regionId, {}, index});
    }
    const XpRewardBalance& reward = balance->xpRewards[index];
    if (status != RegionStatus::Completed && state.active->xp.current < reward.requiredXp) {
        return Reject({ClaimXpReward_NotEnoughXp, regionId, {}, index});
    }
    if (rewards->IsXpRewardClaimed(index)) return Reject({ClaimXpReward_AlreadyClaimed, regionId, {}, index});
    rewards->ClaimXpReward(index);
    return {.grants = reward.rewards};
}

MetaReducerResult MetaReducer::ClaimRegionReward(MetaState& state, const std::string& regionId) const {
    RegionRewardsState* rewards = state.FindRewards(regionId);
    const RegionBalance* balance = m_balance.Find(regionId);
    if (!rewards || !balance) return Reject({ClaimRegionReward_RegionNotFound, regionId});
    if (GetRegionStatus(state, m_balance, regionId) != RegionStatus::Completed) {
        return Reject({ClaimRegionReward_RegionNotCompleted, regionId});
    }
    if (rewards->regionRewardsClaimed) return Reject({ClaimRegionReward_AlreadyClaimed, regionId});
    rewards->regionRewardsClaimed = true;
    return {.grants = balance->completeRewards};
}

MetaReducerResult MetaReducer::ExchangeStars(const MetaState& state, const StarExchangeConfig& exchange,
                                             int32_t starsBalance) const {
    // A completed region only stays active if it is the last one. The whole town is then complete.
    if (!state.active || !state.active->isCompleted) return Reject({ExchangeStars_TownIsNotComplete});
    if (exchange.stars < 1 || exchange.coins < 1 || starsBalance < exchange.stars)
        return Reject({ExchangeStars_NotEnoughStars});
    return {.grants = {{Services::Rewards::RewardType::Coins, exchange.coins}}, .spentStars = exchange.stars};
}

}
