#include "Game/LiveOps/DecoyOffer/DecoyOfferService.h"

#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::LiveOps::DecoyOffer {

DecoyOfferService::DecoyOfferService(Engine::Container& services)
    : OfferService(services, {.id = "decoy_offer",
                              .logTag = LogTag,
                              .notifier = services.Get<DecoyOfferNotifier>(),
                              .timer = services.Get<DecoyOfferTimer>(),
                              .lifecycle = services.Get<DecoyOfferLifecycleController>(),
                              .purchases = services.Get<DecoyOfferPurchaseService>(),
                              .popup = services.Get<DecoyOfferPopupController>()}) {}

Task<bool> DecoyOfferService::TryShowPopupAsync(bool isWidget) {
    if (!co_await EnsureLiveOpsEnabledAsync()) co_return false;
    co_return Follow(Parts().lifecycle.TryActivate()) && (isWidget || !m_isActiveOfferShown);
}

Task<> DecoyOfferService::TryShowDecoyOfferPopupAsync(std::string placement) {
    if (!co_await TryShowPopupAsync(placement == "widget")) co_return;
    const auto schedule = m_lifecycle.GetShownScheduleItem();
    const auto now = m_timer.CurrentTime();
    if (!schedule || !now) co_return;
    Services::Windows::DecoyOfferPopupPayload payload;
    payload.timerSecondsLeft = std::chrono::duration<float>(schedule->End() - *now).count();
    payload.placement = std::move(placement);
    payload.eventId = schedule->eventId;
    co_await Parts().popup.ShowPopupAsync(Services::Windows::GameWindowsNames::DecoyOfferPopup, std::move(payload),
                                          [this] { StartTimer(); });
    m_isActiveOfferShown = true;
}

void DecoyOfferService::StartTimer() {
    if (const auto schedule = m_lifecycle.GetShownScheduleItem()) m_timer.TryStartTimer(*schedule);
}

Services::Offers::DecoyOfferAnalyticsContext DecoyOfferService::GetAnalyticsContext() const {
    const auto& config = Get<Configuration::DecoyOfferConfig>();
    return {.configId = config.id,
            .showTimesCount = Data<Saves::DecoyOfferData>().showTimesCount,
            .timerLeftSeconds = static_cast<int32_t>(m_timer.TimerSecondsLeft()),
            .notPaidOnly = config.notPaid};
}

}
