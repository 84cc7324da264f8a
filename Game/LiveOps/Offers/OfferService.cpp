#include "Game/LiveOps/Offers/OfferService.h"

namespace Game::LiveOps::inline Offers {

OfferService::OfferService(Engine::Container& services, OfferParts parts)
    : LiveOpsModule(services, parts.id, parts.logTag), m_parts(parts) {
    m_events.Bind(m_parts.timer.TimerEnd, [this] { OnTimerEnd(); });
    m_events.Bind(m_parts.purchases.PurchaseCompleted, [this](const std::string& product) { OnPurchaseCompleted(product); });
}

bool OfferService::IsAvailable() const {
    const bool isAvailable = m_parts.lifecycle.IsAvailable();
    m_logger.Debug("{0}{1} '{2}' IsAvailable {3}", "[liveops]", m_logTag, m_id, isAvailable);
    return isAvailable;
}

Task<> OfferService::EnableAsync() {
    Forget();
    return LiveOpsModule::EnableAsync();
}

Task<> OfferService::DisableAsync() {
    Forget();
    m_parts.popup.TryClosePopupWithCompletion();
    m_parts.notifier.HideWidget.Fire();
    return LiveOpsModule::DisableAsync();
}

bool OfferService::Follow(OfferActivationResult activation) {
    const bool isActive = activation != OfferActivationResult::NotActive;
    if (isActive && (activation == OfferActivationResult::NewShow || !m_isOfferActive)) m_isActiveOfferShown = false;
    return m_isOfferActive = isActive;
}

void OfferService::FinishPurchased() {
    Forget();
    m_parts.lifecycle.FinishOfferShow(OfferFinishReason::Purchased);
    m_parts.popup.TryClosePopupWithCompletion();
    m_parts.notifier.PurchaseCompleted.Fire();
}

// Its button and its pack in the shop are there also while it is not switched on.
void OfferService::OnPurchaseCompleted(const std::string&) {
    FinishPurchased();
    SwitchOff();
}

void OfferService::OnTimerEnd() {
    Forget();
    m_parts.popup.TryClosePopupWithCompletion();
}

}
