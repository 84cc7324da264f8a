#pragma once

#include "Game/Losing/Offers/OfferBannerPresenter.h"

namespace Game::Losing {

// Controls the area at the bottom of the popups about lives. It shows an offer. In a level, it shows the ad banner if
// there is no offer. A hidden banner stays hidden while one of these popups replaces another.
class LivesBannerArea : Engine::ServiceUser {
public:
    enum class IsInLevel : bool { No, Yes };

    explicit LivesBannerArea(Engine::Container& services) : ServiceUser(services), m_offers(services) {}

    void Setup(IOfferBannerViewHost& view, IsInLevel isInLevel, bool isAnimated);
    // Call this when the popup closes.
    void Release();

private:
    void ShowAdsBanner(bool isWanted);

    OfferBannerPresenter m_offers;
    IsInLevel m_isInLevel = IsInLevel::No;
    std::vector<Engine::Subscription> m_subscriptions;
};

}
