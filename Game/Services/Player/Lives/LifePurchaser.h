#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/Records/Lives.h"
#include "Game/Services/Player/Lives/LimitedLivesModule.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"

namespace Game::Services::Lives {

// The price of the next life, which rises with each life bought today. It stops rising after
// `floorValueOfPurchasesInDay` purchases.
int32_t GetLifePurchaseCost(int32_t currencyCost, int32_t purchasesInDay, int32_t floorValueOfPurchasesInDay,
                            float currencyCostCoefficient);

// At midnight UTC, the price and the number of watched ads are reset.
class LifePurchaser : Engine::ServiceUser {
public:
    explicit LifePurchaser(Engine::Container& services);

    Engine::Signal<> OnLimitsReset;

    void Initialize();
    // Call when the player returns to the game. Returns whether a new day has begun.
    bool SyncState();

    bool LifeRestoreByCurrencyEnable() const;
    int32_t GetPurchaseByCurrencyPrice() const;
    bool TryPurchaseLife(bool inGame);

    bool HasAdsRestoreLimit() { return IsPayerLimitActive() || RefreshAdsLimit().enabled; }
    int32_t MaxAdsPurchasingLimit();
    int32_t CurrentAdsUsedInDayAmount();
    Engine::Task<bool> TakeLifeByAdsAsync() { return m_watching.Join(TakeLife()); }

private:
    Saves::LivesData& Data() const { return m_userData.Data<Saves::LivesData>(); }
    void WaitForNextDay();
    void ResetLimits();
    int64_t NextMidnight() const;
    bool IsPayerLimitActive() const;
    Ads::RvLimitPolicy RefreshAdsLimit();
    bool CanTakeLifeByAds();
    Engine::Task<bool> TakeLife();

    const Configuration::LivesConfig& m_config = Get<Configuration::LivesConfig>();
    Saves::UserDataService& m_userData = Get();
    LimitedLivesModule& m_lives = Get();
    const LivesClock& m_clock = Get<LivesClock>();
    Rewards::IRewardService& m_rewards = Get();
    Ads::IAdsServiceProvider& m_ads = Get();
    const Ads::IAdsFlowService& m_adsFlow = Get<Ads::IAdsFlowService>();
    Ads::Switched<Ads::IAdaptiveAdsPolicyService>& m_adsPolicy = Get();
    Ads::IPayerRvLimitPolicyService& m_payerLimits = Get();
    LivesTimer m_nextDay;
    Engine::ServiceTasks m_watching;
};

}
