#pragma once

#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Player/Revive/IReviveMovesOfferService.h"
#include "Game/Services/Player/Revive/ReviveMovesOfferPurchaseService.h"
#include "Game/Services/Player/Revive/ReviveOfferAnalytics.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Services::Revive {

class ReviveMovesOfferService : public IReviveMovesOfferService, Engine::ServiceUser {
public:
    explicit ReviveMovesOfferService(Engine::Container& services);

    void ReInitializeOfferStatus() override;
    bool IsOfferForRewardedAd() const override { return m_isOfferForRewardedAd; }
    ReviveOfferType CurrentOfferType() const override;
    bool CanShow(int32_t remainingCards, const std::string& placementName) override;
    int32_t CalculateMovesToOffer() const override;
    void OnOfferShown() override;
    void RequestPurchase(const std::string& placement, int32_t movesToAdd) override;
    PendingReviveMovesResult TryGetPendingReviveMoves() override;
    void TryResetPendingReviveMoves() override;

private:
    enum class PaidBy : uint8_t { Ad, Coins, Money };

    Saves::MovesOfferSaveData& Data() const { return m_userData.Data<Saves::MovesOfferSaveData>(); }
    bool IsDue(Engine::UtcTime now) const;
    void BuyForCoins(int32_t movesToAdd);
    Engine::Task<> WatchForMoves(int32_t movesToAdd);
    void ShowAdvertisement(int32_t movesToAdd);
    void OnStorePurchase();
    void CompletePurchase(int32_t movesToAdd, PaidBy paidBy);
    void RecordPurchase();
    void CountReceivedMoves(int32_t moves);
    ReviveOfferAnalyticPayload DescribeOffer();

    const Configuration::RevivesMovesOfferConfig& m_config = Get<Configuration::RevivesMovesOfferConfig>();
    Saves::UserDataService& m_userData = Get();
    const Time::IServerTimeProvider& m_serverTime = Get<Time::IServerTimeProvider>();
    const Engine::Clock& m_clock = Get<Engine::Frame>().Clock();
    ReviveMovesOfferNotifier& m_notifier = Get();
    ReviveMovesOfferPurchaseService& m_store = Get();
    Rewards::IRewardService& m_rewards = Get();
    Ads::IPayerRvLimitPolicyService& m_payerLimits = Get();
    Ads::IAdsServiceProvider& m_ads = Get();
    Ads::IAdsFlowService& m_adsFlow = Get();
    const InternetReachability::IInternetReachabilityProvider& m_internet =
        Get<InternetReachability::IInternetReachabilityProvider>();
    InternetReachability::OnlineActionHandler& m_onlineActions = Get();
    Levels::Progress::LevelSaveProgressService& m_level = Get();
    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
    ReviveOfferAnalytics& m_analytics = Get();

    bool m_isOfferForRewardedAd = false;
    bool m_isDeniedByPayerLimit = false;
    int32_t m_remainingCards = 0;
    std::string m_placementName;
    std::optional<Engine::UtcTime> m_lastPurchaseTime;
    bool m_hasAppliedPendingMoves = false;

    Engine::Subscription m_purchased;
    Engine::TaskScope m_waiting;
    Engine::TaskScope m_showing;
};

}
