#include "Game/LiveOps/Offers/OfferWidget.h"

namespace Game::LiveOps::inline Offers {

OfferWidget::OfferWidget(Engine::Container& services, OfferService& offer)
    : WidgetStatePublisher(services, offer.Parts().id), WidgetTimerSource(services), m_offer(offer) {
    GameplayOfferNotifier& notifier = offer.Parts().notifier;
    m_events.Bind(notifier.TimerEnd, [this] { OnTimeUp(); });
    m_events.Bind(notifier.PurchaseCompleted, [this] { Hide(); });
    m_events.Bind(notifier.HideWidget, [this] { Hide(); });
}

std::optional<FeatureWidgetState> OfferWidget::PrepareState() {
    const auto& [id, logTag, notifier, timer, lifecycle, purchases, popup] = m_offer.Parts();
    const auto activation = lifecycle.EvaluateActivation();
    const bool isOnOffer = activation != OfferActivationResult::NotActive || m_offer.IsOfferActive();
    if (!m_offer.IsEnabled() || !isOnOffer) return std::nullopt;
    if (activation == OfferActivationResult::NewShow) lifecycle.TryActivate();
    m_offer.StartTimer();

    FeatureWidgetState state{.endsAtUtc = timer.EndShowTime()};
    Decorate(state);
    return state;
}

}
