#pragma once

#include "Game/LiveOps/Offers/OfferService.h"
#include "Game/LiveOps/WidgetStatePublisher.h"

namespace Game::LiveOps::inline Offers {

// The button of an offer on the main screen, with the time that is left. To look at it may begin the offer.
class OfferWidget : public WidgetStatePublisher,
                    public WidgetTimerSource,
                    public Services::Widgets::IFeatureWidgetTapAction {
public:
    OfferWidget(Engine::Container& services, OfferService& offer);

protected:
    std::optional<FeatureWidgetState> PrepareState() override;
    // What only the button of this offer shows.
    virtual void Decorate(FeatureWidgetState&) const {}
    // It goes by itself.
    void OnTimeUp() override { m_offer.Parts().notifier.HideWidget.Fire(); }

private:
    OfferService& m_offer;
    Engine::EventBinder m_events;
};

}
