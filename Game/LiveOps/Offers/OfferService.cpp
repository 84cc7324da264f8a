#include "Game/LiveOps/Offers/OfferService.h"

#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::LiveOps::inline Offers {

OfferService::OfferService(Engine::Container& services, std::string_view id, Offer& offer)
    : LiveOpsModule(services, id, offer.NameForLog()), m_offer(offer) {
    m_events.Bind(offer.Timer().TimerEnd, [this] { OnTimerEnd(); });
    m_events.Bind(offer.Purchases().PurchaseCompleted, [this](const std::string& product) { OnPurchaseCompleted(product); });
}

bool OfferService::IsAvailable() const {
    const bool isAvailable = m_offer.IsAvailable();
    m_logger.Debug("{0}{1} '{2}' IsAvailable {3}", "[liveops]", m_logTag, m_id, isAvailable);
    return isAvailable;
}

Task<> OfferService::EnableAsync() {
    Forget();
    return LiveOpsModule::EnableAsync();
}

Task<> OfferService::DisableAsync() {
    Forget();
    m_offer.Popup().TryClosePopupWithCompletion();
    m_offer.Notifier().HideWidget.Fire();
    return LiveOpsModule::DisableAsync();
}

Task<bool> OfferService::CanOpenPopupAsync(bool isWidget) {
    if (!co_await EnsureLiveOpsEnabledAsync()) co_return false;
    co_return UpdateActivation(m_offer.TryActivate()) && (isWidget || !m_isActiveOfferShown);
}

bool OfferService::UpdateActivation(OfferActivationResult activation) {
    const bool isActive = activation != OfferActivationResult::NotActive;
    if (isActive && (activation == OfferActivationResult::NewShow || !m_isOfferActive)) m_isActiveOfferShown = false;
    return m_isOfferActive = isActive;
}

void OfferService::FinishPurchased() {
    Forget();
    m_offer.FinishOfferShow(OfferFinishReason::Purchased);
    m_offer.Popup().TryClosePopupWithCompletion();
    m_offer.Notifier().PurchaseCompleted.Fire();
}

bool OfferService::IsAvailableOnRevive(const Configuration::ReviveConfig& config, int32_t reviveCoins) const {
    using namespace Services::Rewards;
    return config.reviveEnable &&
           (!config.notEnoughCoins || Get<IRewardService>().GetBalance(RewardType::Coins).count < reviveCoins);
}

void OfferService::OnPurchaseCompleted(const std::string&) {
    FinishPurchased();
    SwitchOff();
}

void OfferService::OnTimerEnd() {
    Forget();
    m_offer.Popup().TryClosePopupWithCompletion();
}

}
