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

// What the button of a booster offers.
enum class BoosterState : int32_t {
    Available,  // one that the player has
    Rewarded,   // one for watching an advertisement
    Coins,      // a pack for coins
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

// The three boosters within a level: hints, undos and jokers. All of it lies in the player's save.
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

    // A new player is given the first boosters when somebody asks for the first time.
    BoosterState GetBoosterState(BoosterType booster);
    int32_t GetBoosterAmount(BoosterType booster) const { return Count(booster); }

    // Uses one, and buys a pack first if the player has none and can pay; `triedToPurchase` says whether it came to that. A
    // joker is spent later, when the player has chosen where it goes.
    bool TryToUseBooster(BoosterType booster, bool& triedToPurchase);
    void SpendBooster(BoosterType booster);

    // As many as configuration gives in that way.
    void AddBooster(BoosterType booster, BoosterSourceType source);
    // So many, of which analytics is told.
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
