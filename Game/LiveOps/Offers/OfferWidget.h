#pragma once

#include "Game/LiveOps/Offers/OfferService.h"
#include "Game/LiveOps/WidgetStatePublisher.h"

namespace Game::LiveOps::inline Offers {

// The button of an offer on the main screen, with the remaining time. If a show of the offer is due, it begins when the
// button is refreshed.
class OfferWidget : public WidgetStatePublisher,
                    public WidgetTimerSource,
                    public Services::Widgets::IFeatureWidgetTapAction {
public:
    OfferWidget(Engine::Container& services, Offer& offer, const OfferService& service);

protected:
    std::optional<FeatureWidgetState> PrepareState() override;
    // Adds the data that only this offer shows.
    virtual void Decorate(FeatureWidgetState&) const {}
    void OnTimeUp() override { m_offer.Notifier().HideWidget.Fire(); }

    Offer& m_offer;

private:
    const OfferService& m_service;
    Engine::EventBinder m_events;
};

}
