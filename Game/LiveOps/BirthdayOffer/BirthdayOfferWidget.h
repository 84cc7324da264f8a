#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferService.h"
#include "Game/LiveOps/Offers/OfferWidget.h"

namespace Game::LiveOps::BirthdayOffer {

class BirthdayOfferWidget : public OfferWidget {
public:
    explicit BirthdayOfferWidget(Engine::Container& services)
        : OfferWidget(services, services.Get<BirthdayOfferLifecycleController>(),
                      services.Get<BirthdayOfferServiceEnable>()),
          m_hiding(Get<Engine::Frame>().Errors()) {}

    Task<> HandleTapAsync() override { return m_gate.TryShowBirthdayOfferPopupAsync("widget", true); }

protected:
    std::optional<FeatureWidgetState> PrepareState() override {
        if (!m_gate.IsEnabled()) return std::nullopt;
        m_offer.TryActivate();
        return OfferWidget::PrepareState();
    }
    // Waits a second before it hides the button, so that the player sees that the time is up.
    void OnTimeUp() override {
        m_hiding.Run([this]() -> Task<> {
            constexpr double HideDelay = 1;
            co_await Get<Engine::Frame>().Seconds(HideDelay);
            // Another edition may have gone on sale meanwhile.
            if (!Get<BirthdayOfferLifecycleController>().GetOfferForSale()) OfferWidget::OnTimeUp();
        });
    }

private:
    IBirthdayOfferService& m_gate = Get();
    Engine::TaskScope m_hiding;
};

}
