#pragma once

#include "Game/Losing/Offers/OfferBannerPresenter.h"

namespace Game::Losing {

// What stands at the foot of the popups about lives: an offer, or else the banner with advertisements, as far as the game has
// one. Which of them it is stays when one of these popups follows the other.
class LivesBannerArea : Engine::ServiceUser {
public:
    enum class IsInLevel : bool { No, Yes };

    explicit LivesBannerArea(Engine::Container& services) : ServiceUser(services), m_offers(services) {}

    void Setup(IOfferBannerViewHost& view, IsInLevel isInLevel, bool isAnimated);
    // The popup has gone.
    void Release();

private:
    void ShowAdsBanner(bool isWanted);

    OfferBannerPresenter m_offers;
    IsInLevel m_isInLevel = IsInLevel::No;
    std::vector<Engine::Subscription> m_subscriptions;
};

}
