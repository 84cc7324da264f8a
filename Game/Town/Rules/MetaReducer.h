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
    ClaimRegionReward_AlreadyClaimed,
    ExchangeStars_TownIsNotComplete,
    ExchangeStars_NotEnoughStars
};
ENUM_NAMES(MetaDomainEventType, None, PurchaseObject_RegionIsNotActive, PurchaseObject_NoKey, PurchaseObject_NotAvailable,
           PurchaseObject_AlreadyPurchased, PurchaseObject_NotEnoughStars, CompleteRegion_RegionIsNotActive,
           CompleteRegion_NotEnoughStars, ClaimXpReward_RegionNotFound, ClaimXpReward_InvalidIndex,
           ClaimXpReward_NotEnoughXp, ClaimXpReward_AlreadyClaimed, ClaimRegionReward_RegionNotFound,
           ClaimRegionReward_RegionNotCompleted, ClaimRegionReward_AlreadyClaimed, ExchangeStars_TownIsNotComplete,
           ExchangeStars_NotEnoughStars)

// The reason why an operation was rejected.
struct MetaDomainEvent {
    MetaDomainEventType type = MetaDomainEventType::None;
    std::string regionId;
    std::string objectId;
    std::optional<int32_t> index;  // of the step or of the reward
};
// For example "PurchaseObject_NotEnoughStars_region_1_house_0" for the first step of "house" in "region_1".
std::string ToString(const MetaDomainEvent& event);

// If an operation is not rejected, the caller must spend the stars and give the rewards.
struct MetaReducerResult {
    MetaDomainEvent rejection;
    std::vector<RewardGrant> grants;
    int32_t spentStars = 0;

    bool IsSuccess() const { return rejection.type == MetaDomainEventType::None; }
};

// All rules of the town. Rejected operations leave the state unchanged.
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
    MetaReducerResult ExchangeStars(const MetaState& state, const StarExchangeConfig& exchange, int32_t starsBalance) const;

    // If the active region is completed, activates the next one, if there is one.
    void TryOpenNextRegion(MetaState& state) const;

private:
    const RegionBalance* FindRegionToBuild(const MetaState& state, std::string_view regionId) const;
    void Advance(MetaState& state, const RegionBalance& balance, int32_t rewardXp) const;

    const MetaBalance& m_balance;
};

}
