#pragma once

#include "Game/Town/Rules/MetaState.h"

namespace Game::Town {

enum class MetaDomainEventType : int32_t {
    None,
    PurchaseObject_RegionIsNotActive,
    PurchaseObject_NoKey,
    PurchaseObject_NotAvailable,
    PurchaseObject_AlreadyPurchased,
    PurchaseObject_NotEnoughStars,
    CompleteRegion_RegionIsNotActive,
    CompleteRegion_NotEnoughStars,
    ClaimXpReward_RegionNotFound,
    ClaimXpReward_InvalidIndex,
    ClaimXpReward_NotEnoughXp,
    ClaimXpReward_AlreadyClaimed,
    ClaimRegionReward_RegionNotFound,
    ClaimRegionReward_RegionNotCompleted,
    ClaimRegionReward_AlreadyClaimed
};
ENUM_NAMES(MetaDomainEventType, None, PurchaseObject_RegionIsNotActive, PurchaseObject_NoKey, PurchaseObject_NotAvailable,
           PurchaseObject_AlreadyPurchased, PurchaseObject_NotEnoughStars, CompleteRegion_RegionIsNotActive,
           CompleteRegion_NotEnoughStars, ClaimXpReward_RegionNotFound, ClaimXpReward_InvalidIndex,
           ClaimXpReward_NotEnoughXp, ClaimXpReward_AlreadyClaimed, ClaimRegionReward_RegionNotFound,
           ClaimRegionReward_RegionNotCompleted, ClaimRegionReward_AlreadyClaimed)

// Why something was refused, and where.
struct MetaDomainEvent {
    MetaDomainEventType type = MetaDomainEventType::None;
    std::string regionId;
    std::string objectId;
    std::optional<int32_t> index;  // of the step or of the reward
};
// "PurchaseObject_NotEnoughStars_region_1_house_1".
std::string ToString(const MetaDomainEvent& event);

// What has to follow a change that was allowed.
struct MetaReducerResult {
    MetaDomainEvent rejection;
    std::vector<RewardGrant> grants;
    int32_t spentStars = 0;

    bool IsSuccess() const { return rejection.type == MetaDomainEventType::None; }
};

// Every rule of the town. What is refused leaves the state as it was.
class MetaReducer {
public:
    explicit MetaReducer(const MetaBalance& balance) : m_balance(balance) {}

    // Buys the next step of one object.
    MetaReducerResult PurchaseObject(MetaState& state, const std::string& regionId, const std::string& objectId,
                                     int32_t starsBalance) const;
    // Buys all that is left in the active region.
    MetaReducerResult CompleteRegion(MetaState& state, const std::string& regionId, int32_t starsBalance) const;
    MetaReducerResult ClaimXpReward(MetaState& state, const std::string& regionId, int32_t index) const;
    MetaReducerResult ClaimRegionReward(MetaState& state, const std::string& regionId) const;

    // Goes on to the region behind a completed one, if there is one.
    void TryOpenNextRegion(MetaState& state) const;

private:
    const RegionBalance* FindRegionToBuild(const MetaState& state, std::string_view regionId) const;
    void Advance(MetaState& state, const RegionBalance& balance, int32_t rewardXp) const;

    const MetaBalance& m_balance;
};

}
