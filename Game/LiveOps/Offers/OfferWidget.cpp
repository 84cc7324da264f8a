#include "Game/LiveOps/Offers/OfferWidget.h"

namespace Game::LiveOps::inline Offers {

OfferWidget::OfferWidget(Engine::Container& services, Offer& offer, const OfferService& service)
    : WidgetStatePublisher(services, service.Id()), WidgetTimerSource(services), m_offer(offer), m_service(service) {
    m_events.Bind(offer.Notifier().TimerEnd, [this] { OnTimeUp(); });
    m_events.Bind(offer.Notifier().PurchaseCompleted, [this] { Hide(); });
    m_events.Bind(offer.Notifier().HideWidget, [this] { Hide(); });
}

std::optional<FeatureWidgetState> OfferWidget::PrepareState() {
    const auto activation = m_offer.EvaluateActivation();
    const bool isOnOffer = activation != OfferActivationResult::NotActive || m_service.IsOfferActive();
    if (!m_service.IsEnabled() || !isOnOffer) return std::nullopt;
    if (activation == OfferActivationResult::NewShow) m_offer.TryActivate();
    m_offer.StartTimer();

    FeatureWidgetState state{.endsAtUtc = m_offer.Timer().EndShowTime()};
    Decorate(state);
    return state;
}

}
