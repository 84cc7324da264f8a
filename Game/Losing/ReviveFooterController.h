#pragma once

#include "Game/Losing/Offers/OfferBannerPresenter.h"

namespace Game::Losing {

struct ReviveFooterConfig {
    ReviveFooterContext context;
    std::string requestScreenKey;
    // Whether the player can continue the level for coins or with an owned joker. Otherwise, no offers are shown.
    bool isSoftCurrencyActive = false;
    bool showBannerOnRelease = false;
};

// Shows offers at the bottom of the windows that open before a level is lost.
class ReviveFooterController : Engine::ServiceUser {
public:
    explicit ReviveFooterController(Engine::Container& services);

    void Setup(IOfferBannerViewHost& view, ReviveFooterConfig config);
    // Call this when another window that covered this one has closed. Shows or hides the ad banner again, because the
    // other window may have changed it.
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
