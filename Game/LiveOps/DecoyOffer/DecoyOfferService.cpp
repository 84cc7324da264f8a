#include "Game/LiveOps/DecoyOffer/DecoyOfferService.h"

#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::LiveOps::DecoyOffer {

Task<> DecoyOfferService::TryShowDecoyOfferPopupAsync(std::string placement) {
    if (!co_await TryShowPopupAsync(placement == "widget")) co_return;
    const auto show = m_offer.GetShow();
    const auto now = m_offer.Now();
    if (!show || !now) co_return;
    Services::Windows::DecoyOfferPopupPayload payload;
    payload.timerSecondsLeft = std::chrono::duration<float>(show->End() - *now).count();
    payload.placement = std::move(placement);
    payload.eventId = show->editionId;
    co_await OpenPopupAsync(Services::Windows::GameWindowsNames::DecoyOfferPopup, std::move(payload));
}

Services::Offers::DecoyOfferAnalyticsContext DecoyOfferService::GetAnalyticsContext() const {
    const auto& config = Get<Configuration::DecoyOfferConfig>();
    return {.configId = config.id,
            .showTimesCount = Data<Saves::DecoyOfferData>().showTimesCount,
            .timerLeftSeconds = static_cast<int32_t>(m_offer.Timer().TimerSecondsLeft()),
            .notPaidOnly = config.notPaid};
}

}
