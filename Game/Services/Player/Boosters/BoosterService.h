#pragma once

#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Services/Connections/Analytics/Senders/IItemsAnalyticsService.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Player/Economy/CurrencyAvailabilityProvider.h"
#include "Game/Services/Player/Economy/ItemPriceProvider.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"

namespace Game::Services::Configuration {
struct BoosterConfig;
}

namespace Game::Services::Boosters {

using Core::BoosterType;

enum class BoosterState : int32_t {
    Available,  // the player has at least one
    Rewarded,   // the button offers boosters for watching an ad
    Coins,      // the button offers a pack of boosters for coins
    Locked,
    Selected,
};

enum class BoosterSourceType : int32_t { Initialization, Rewarded, Coins };

struct AddBoosterData {
    BoosterType booster = BoosterType::Hint;
    int32_t amount = 0;
    std::string source;
    std::string placement;
    std::string contentId;
};

// The boosters that the player can use within a level: hints, undos and jokers.
class BoosterService {
public:
    struct Market {
        const Configuration::BoosterConfig& amounts;
        const Economy::ItemPriceProvider& prices;
        const Economy::CurrencyAvailabilityProvider& coins;
        Ads::RewardedAdsLimitationServices& adLimits;
        Ads::IPayerRvLimitPolicyService& payerAdLimits;
    };

    BoosterService(Market market, Saves::UserDataService& userData, Rewards::IRewardService& rewards,
                   Analytics::IItemsAnalyticsService& analytics)
        : m_market(market), m_userData(userData), m_rewards(rewards), m_analytics(analytics) {}

    // For a new player, the first call also adds the initial boosters.
    BoosterState GetBoosterState(BoosterType booster);
    int32_t GetBoosterAmount(BoosterType booster) const { return Count(booster); }

    // Spends one hint or undo. In the state BoosterState::Coins, sets `triedToPurchase` and first buys a pack for
    // coins. A joker is not spent here: the caller calls SpendBooster after the player has chosen its place.
    bool TryToUseBooster(BoosterType booster, bool& triedToPurchase);
    void SpendBooster(BoosterType booster);

    // Adds the amount that the configuration specifies for this source.
    void AddBooster(BoosterType booster, BoosterSourceType source);
    // Adds the given amount and reports it to analytics.
    void AddBoosters(const AddBoosterData& data);

private:
    int32_t& Count(BoosterType booster) const;
    int32_t GetConfigBoosterAmount(BoosterType booster, BoosterSourceType source) const;
    int32_t PriceOf(BoosterType booster) const;
    void AddBoosters(BoosterType booster, int32_t amount);

    Market m_market;
    Saves::UserDataService& m_userData;
    Rewards::IRewardService& m_rewards;
    Analytics::IItemsAnalyticsService& m_analytics;
};

}
