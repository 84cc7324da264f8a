#pragma once

#include "Game/Losing/Offers/OfferBannerPresenter.h"

namespace Game::Losing {

struct ReviveFooterConfig {
    ReviveFooterContext context;
    std::string requestScreenKey;
    // Without coins there are no offers, either.
    bool isSoftCurrencyActive = false;
    bool showBannerOnRelease = false;
};

// Puts offers below the window of a level that is nearly lost, and has the banner with advertisements make way for them. Each
// window has one of its own.
class ReviveFooterController : Engine::ServiceUser {
public:
    explicit ReviveFooterController(Engine::Container& services);

    void Setup(IOfferBannerViewHost& view, ReviveFooterConfig config);
    // Another window has covered it.
    void OnViewActivated();
    void Release();

private:
    void ShowBannerIfEnabled() const;
    void HideBannerForOffer() const;

    OfferBannerPresenter m_offers;
    Engine::Subscription m_shown;
    bool m_showBannerOnRelease = false;
};

}
