#include "Game/LiveOps/BirthdayOffer/BirthdayOfferService.h"

namespace Game::LiveOps::BirthdayOffer {

Task<bool> BirthdayOfferServiceEnable::TryShowPopupAsync(bool isWidget) {
    if (!co_await EnsureLiveOpsEnabledAsync()) co_return false;
    const auto [activation, show] = m_lifecycle.Evaluate();
    if (!UpdateActivation(activation)) co_return false;
    const auto* edition = m_editions.FindEdition(show.editionId);
    co_return isWidget || !edition || !edition->popupShown;
}

Task<> BirthdayOfferServiceEnable::TryShowBirthdayOfferPopupAsync(std::string placement, bool isWidget) {
    if (!co_await TryShowPopupAsync(isWidget)) co_return;
    if (m_lifecycle.TryActivate() == OfferActivationResult::NotActive) co_return;
    if (const auto show = m_lifecycle.GetOfferForSale()) {
        co_await m_popup.ShowAsync(std::move(placement), show->editionId, [this] { StartTimer(); });
    }
}

void BirthdayOfferServiceEnable::MarkPopupShown() {
    auto* edition = m_editions.FindLatest();
    if (!edition) return;
    edition->popupShown = true;
    Save();
}

void BirthdayOfferServiceEnable::StopShowing() {
    m_isOfferActive = false;
    m_popup.TryClosePopupWithCompletion();
}

Task<> BirthdayOfferServiceEnable::DisableAsync() {
    StopShowing();
    m_lifecycle.Timer().StopTimer();
    return LiveOpsModule::DisableAsync();
}

void BirthdayOfferServiceEnable::OnPurchaseCompleted(const std::string& productId) {
    m_lifecycle.FinishOffer(Get<BirthdayOfferRewardProvider>().FindEditionIdForProduct(productId),
                            OfferFinishReason::Purchased);
    StopShowing();
    m_lifecycle.Notifier().PurchaseCompleted.Fire();
}

}
