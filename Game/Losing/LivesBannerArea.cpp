#include "Game/Losing/LivesBannerArea.h"

#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Player/Lives/ILivesService.h"
#include "Game/Services/Trade/Ads/IAdsService.h"

namespace Game::Losing {

using Services::Lives::ILivesService;

void LivesBannerArea::Setup(IOfferBannerViewHost& view, IsInLevel isInLevel, bool isAnimated) {
    auto& lives = Get<ILivesService>();
    m_isInLevel = isInLevel;
    const bool isBannerEnabled = Get<Services::Configuration::AdsConfigs>().inGameBannerEnabled;
    if (isInLevel == IsInLevel::No || !isBannerEnabled || !lives.IsAdsBannerAllowed()) ShowAdsBanner(false);
    if (!lives.OfferBannersAvailable()) return;

    const auto decide = [this, &lives](bool isAllowed) {
        if (m_isInLevel == IsInLevel::No) return;
        lives.SetAdsBannerAllowed(isAllowed);
        ShowAdsBanner(isAllowed);
    };
    m_subscriptions.push_back(m_offers.OnOfferBannerFailed.Subscribe([decide] { decide(true); }));
    m_subscriptions.push_back(m_offers.OnOfferBannerShowed.Subscribe([decide] { decide(false); }));
    m_offers.Initialize(view, {.context = {.placementName = "level_failed",
                                           .callingSource = Services::Revive::ReviveBoxCallingSource::LivesPopup,
                                           .movesCost = lives.GetPurchaseByCurrencyPrice()},
                               .placement = "level_failed",
                               .useAnimatedAppearing = isAnimated});
}

void LivesBannerArea::Release() {
    m_subscriptions.clear();
    m_offers.Release();
    if (m_isInLevel == IsInLevel::Yes && Get<ILivesService>().IsAdsBannerAllowed()) ShowAdsBanner(true);
}

void LivesBannerArea::ShowAdsBanner(bool isWanted) {
    auto& ads = Get<Services::Ads::IAdsServiceProvider>();
    const bool isEnabled = Get<Services::Configuration::AdsConfigs>().inGameBannerEnabled;
    if (isWanted && isEnabled) {
        ads.ShowBanner();
    } else {
        ads.HideBanner();
    }
}

}
