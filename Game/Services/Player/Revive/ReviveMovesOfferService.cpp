#include "Game/Services/Player/Revive/ReviveMovesOfferService.h"

#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/OfferShows.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Player/Revive/ReviveMovesOffer.h"
#include "Game/Services/Trade/Ads/Policies/PaywallService.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Services::Revive {

using Ads::PayerRvLimitPlacement;
using Configuration::PlayerStatusType;
using Engine::Task;

static constexpr const char* RewardedPlacement = "moves_offer_rw";

ReviveMovesOfferService::ReviveMovesOfferService(Engine::Container& services)
    : ServiceUser(services), m_purchased(m_store.PurchaseSucceeded.Subscribe([this] { OnStorePurchase(); })),
      m_waiting(Get<Engine::Frame>().Errors()), m_showing(Get<Engine::Frame>().Errors()) {}

static PlayerStatusType StatusOf(const Ads::PaywallService* paywall) {
    return paywall ? paywall->GetPlayerStatus() : PlayerStatusType::NonPayer;
}

void ReviveMovesOfferService::ReInitializeOfferStatus() {
    if (!m_config.enable) return;
    const auto status = StatusOf(Services().Try<Ads::PaywallService>());
    const bool hasPaid = status == PlayerStatusType::Payer || status == PlayerStatusType::SleepPayer;
    const bool isForAds = hasPaid ? m_config.paidReviveOfferTypeRv : m_config.notPaidReviveOfferTypeRv;
    m_isDeniedByPayerLimit = isForAds && m_payerLimits.IsOverrideActive(PayerRvLimitPlacement::ReviveMovesOffer) &&
                             !m_payerLimits.CanWatchNow(PayerRvLimitPlacement::ReviveMovesOffer);
    m_isOfferForRewardedAd = isForAds && !m_isDeniedByPayerLimit;
}

ReviveOfferType ReviveMovesOfferService::CurrentOfferType() const {
    const auto type = CalculateReviveOfferType(m_config, m_isOfferForRewardedAd);
    return type == ReviveOfferType::CoinsMoves && m_isDeniedByPayerLimit ? ReviveOfferType::InAppMoves : type;
}

bool ReviveMovesOfferService::CanShow(int32_t remainingCards, const std::string& placementName) {
    const auto now = m_serverTime.SyncedUtcTime();
    if (!now) return false;
    m_placementName = placementName;
    m_remainingCards = remainingCards;
    const Engine::UtcTime today = std::chrono::floor<std::chrono::days>(*now);
    if (std::chrono::floor<std::chrono::days>(Data().lastShowDate.Utc()) != today) {
        Data().dayShowCount = 0;
        Data().lastShowDate = today;
    }
    m_userData.SavePlayerData();
    if (!IsDue(*now)) return false;

    const auto offer = DescribeOffer();
    Saves::RegisterShow(m_userData.Data<Saves::OfferShowIterationData>(), offer.contentId,
                        ReviveOfferAnalytics::ResolveScreenName(offer.offerType));
    m_analytics.SendPopupShowEvent(DescribeOffer());
    return true;
}

bool ReviveMovesOfferService::IsDue(Engine::UtcTime now) const {
    const bool isCoolingDown = Data().hasEverPurchased && m_lastPurchaseTime &&
                               now - *m_lastPurchaseTime < std::chrono::seconds(m_config.reviveOfferCooldown);
    return m_config.enable && m_userData.LevelNumber() >= m_config.minLevel &&
           m_remainingCards > m_config.reviveOfferMinMoves && Data().dayShowCount < m_config.reviveOfferDayLimitShow &&
           !isCoolingDown;
}

int32_t ReviveMovesOfferService::CalculateMovesToOffer() const { return CalculateReviveMoves(m_config, m_remainingCards); }

void ReviveMovesOfferService::OnOfferShown() {
    ++Data().dayShowCount;
    m_userData.SavePlayerData();
}

void ReviveMovesOfferService::RequestPurchase(const std::string& placement, int32_t movesToAdd) {
    switch (CurrentOfferType()) {
        case ReviveOfferType::RewardedVideoMoves:
            if (m_internet.IsReachable()) {
                m_waiting.Run(WatchForMoves(movesToAdd));
            } else {
                m_onlineActions.TryRunOnlineAction([=, this] { RequestPurchase(placement, movesToAdd); }, RewardedPlacement);
            }
            break;
        case ReviveOfferType::CoinsMoves:
            BuyForCoins(movesToAdd);
            break;
        case ReviveOfferType::InAppMoves:
            // If no level has received the moves of the last purchase yet, the current level gets them, and the player
            // does not pay again.
            if (Data().hasPendingPurchase && Data().pendingMovesPurchased > 0) {
                return CompletePurchase(Data().pendingMovesPurchased, PaidBy::Money);
            }
            Data().pendingMovesPurchased = movesToAdd;
            m_userData.SavePlayerData();
            m_store.PurchaseItem("out_of_moves");
            break;
        case ReviveOfferType::InAppCoins:
            m_store.PurchaseItem("out_of_moves");
            break;
    }
}

void ReviveMovesOfferService::BuyForCoins(int32_t movesToAdd) {
    if (!m_rewards.TrySpend({Rewards::RewardType::Coins, m_config.reviveOfferCoinsCost},
                            {.reason = "moves_offer_coins", .placement = "out_of_moves"})) {
        ShopRequested.Fire();
        return;
    }
    m_analytics.SendPopupClickEvent(DescribeOffer());
    CompletePurchase(movesToAdd, PaidBy::Coins);
}

Task<> ReviveMovesOfferService::WatchForMoves(int32_t movesToAdd) {
    const bool isShown = co_await m_onlineActions.TryRunOnlineActionWithRetryAsync(
        [=, this] { ShowAdvertisement(movesToAdd); }, [this] { return m_ads.RewardedReady(); }, RewardedPlacement, {},
        InternetReachability::OnlineActionHandler::DelayBeforeNoInternet,
        InternetReachability::OnlineActionHandler::PollingInterval);
    if (!isShown && !m_ads.RewardedReady()) {
        Get<Ads::IAdsFailureReporter>().SendAdsShowFailedEvent(m_adsFlow.GetAdsShowPayload("add_moves"),
                                                               Ads::AdType::Rewarded, "module_not_ready");
    }
}

void ReviveMovesOfferService::ShowAdvertisement(int32_t movesToAdd) {
    m_analytics.SendPopupClickEvent(DescribeOffer());
    m_showing.EndAll();
    m_showing.Run(
        m_adsFlow.RequestRewardedShowAsync(RewardedPlacement, [=, this] { CompletePurchase(movesToAdd, PaidBy::Ad); }));
}

void ReviveMovesOfferService::OnStorePurchase() {
    m_analytics.SendPopupClickEvent(DescribeOffer());
    if (CurrentOfferType() == ReviveOfferType::InAppCoins) {
        // The purchase of the product has already added the coins.
        RecordPurchase();
    } else {
        CompletePurchase(Data().pendingMovesPurchased, PaidBy::Money);
    }
}

void ReviveMovesOfferService::CompletePurchase(int32_t movesToAdd, PaidBy paidBy) {
    if (paidBy == PaidBy::Ad) {
        CommitEffectiveWatch(Get<Ads::RewardedAdsLimitationServices>(), m_payerLimits, Ads::RewardedType::Revive,
                             PayerRvLimitPlacement::ReviveMovesOffer);
    }
    bool isTaken = false;
    m_layers.Send(LayerCommunication::AddExtraMovesEvent{movesToAdd, [&isTaken] { isTaken = true; }});
    if (isTaken) {
        CountReceivedMoves(movesToAdd);
        if (paidBy == PaidBy::Coins) m_level.Data().MovesOffer().coins += m_config.reviveOfferCoinsCost;
        m_level.RequestSave();
    }
    // If no level has taken the moves, they are saved for later. For a store purchase, RequestPurchase has already
    // saved their number, because the player may pay much later.
    auto& data = Data();
    if (paidBy == PaidBy::Money) {
        data.hasPendingPurchase = !isTaken && movesToAdd > 0;
        if (isTaken) data.pendingMovesPurchased = 0;
    } else if (!isTaken) {
        data.pendingMovesPurchased = movesToAdd + (data.hasPendingPurchase ? data.pendingMovesPurchased : 0);
        data.hasPendingPurchase = true;
    }
    ContinueGameRequested.Fire();
    RecordPurchase();
}

void ReviveMovesOfferService::RecordPurchase() {
    Data().hasEverPurchased = true;
    m_lastPurchaseTime = m_serverTime.SyncedUtcTime().value_or(m_clock.UtcNow());
    m_userData.SavePlayerData();
    m_notifier.PurchaseCompleted.Fire();
}

void ReviveMovesOfferService::CountReceivedMoves(int32_t moves) {
    ++m_level.Data().adsMovesUsed;
    m_level.Data().movesAddedAmount += moves;
}

PendingReviveMovesResult ReviveMovesOfferService::TryGetPendingReviveMoves() {
    if (!Data().hasPendingPurchase) return {};
    CountReceivedMoves(Data().pendingMovesPurchased);
    m_hasAppliedPendingMoves = true;
    return {true, Data().pendingMovesPurchased};
}

void ReviveMovesOfferService::TryResetPendingReviveMoves() {
    if (!std::exchange(m_hasAppliedPendingMoves, false) || !Data().hasPendingPurchase) return;
    Data().hasPendingPurchase = false;
    Data().pendingMovesPurchased = 0;
    m_userData.SavePlayerData();
}

ReviveOfferAnalyticPayload ReviveMovesOfferService::DescribeOffer() {
    const auto type = CurrentOfferType();
    const std::string contentId = IsInApp(type) ? Purchases::GetFullProductId(m_config.inApStoreKey) : "";
    const auto status = StatusOf(Services().Try<Ads::PaywallService>());
    return {.placementName = m_placementName,
            .offerType = type,
            .cardsLeftCount = m_remainingCards,
            .movesAmount = CalculateMovesToOffer(),
            .coinsOfferAmount = type == ReviveOfferType::InAppCoins ? m_config.reviveOfferAmountCoins : 0,
            .contentId = contentId,
            .offerIteration = Saves::GetShowTimes(m_userData.Data<Saves::OfferShowIterationData>(), contentId,
                                                  ReviveOfferAnalytics::ResolveScreenName(type)),
            .userSegment = status == PlayerStatusType::Payer        ? ReviveOfferAnalyticKeys::SegmentPayer
                           : status == PlayerStatusType::SleepPayer ? ReviveOfferAnalyticKeys::SegmentNonPayer14d
                                                                    : ReviveOfferAnalyticKeys::SegmentNonPayer};
}

}
