#include "Game/LiveOps/BirthdayOffer/BirthdayOfferService.h"

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferPurchaseService.h"

namespace Game::LiveOps::BirthdayOffer {

BirthdayOfferServiceEnable::BirthdayOfferServiceEnable(Engine::Container& services)
    : OfferService(services, {.id = BirthdayOfferOpsId,
                              .logTag = LogTag,
                              .notifier = services.Get<BirthdayOfferNotifier>(),
                              .timer = services.Get<BirthdayOfferTimer>(),
                              .lifecycle = services.Get<BirthdayOfferLifecycleController>(),
                              .purchases = services.Get<BirthdayOfferPurchaseService>(),
                              .popup = services.Get<BirthdayOfferPopupController>()}) {}

Task<bool> BirthdayOfferServiceEnable::TryShowPopupAsync(bool isWidget) {
    if (!co_await EnsureLiveOpsEnabledAsync()) co_return false;
    const auto [activation, show] = m_lifecycle.Evaluate();
    if (!Follow(activation)) co_return false;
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

void BirthdayOfferServiceEnable::StartTimer() {
    if (const auto show = m_lifecycle.HasActiveOffer()) {
        Parts().timer.StartTimer(show->start, static_cast<double>(show->duration.count()));
    }
}

void BirthdayOfferServiceEnable::StopShowing() {
    m_isOfferActive = false;
    m_popup.TryClosePopupWithCompletion();
}

Task<> BirthdayOfferServiceEnable::DisableAsync() {
    StopShowing();
    Parts().timer.StopTimer();
    return LiveOpsModule::DisableAsync();
}

void BirthdayOfferServiceEnable::OnPurchaseCompleted(const std::string& productId) {
    m_lifecycle.FinishOffer(Get<BirthdayOfferRewardProvider>().FindEditionIdForProduct(productId),
                            OfferFinishReason::Purchased);
    StopShowing();
    Parts().notifier.PurchaseCompleted.Fire();
}

}
