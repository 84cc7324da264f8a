#pragma once

#include "Game/Losing/Offers/OfferBannerPresenter.h"

namespace Game::Losing {

struct ReviveFooterConfig {
    ReviveFooterContext context;
    std::string requestScreenKey;
    bool isSoftCurrencyActive = false;  // if false, no offers are shown
    bool showBannerOnRelease = false;
};

// Shows offers at the bottom of the windows that open before a level is lost. If AdsConfigs::reviveBannerOff is true,
// the ad banner is hidden when an offer appears. Each window has its own controller.
class ReviveFooterController : Engine::ServiceUser {
public:
    explicit ReviveFooterController(Engine::Container& services);

    void Setup(IOfferBannerViewHost& view, ReviveFooterConfig config);
    // Call this when the window is visible again after another window has covered it.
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
