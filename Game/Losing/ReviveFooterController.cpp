#include "Game/Losing/ReviveFooterController.h"

#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Trade/Ads/IAdsService.h"

namespace Game::Losing {

using Services::Ads::IAdsServiceProvider;

ReviveFooterController::ReviveFooterController(Engine::Container& services)
    : ServiceUser(services), m_offers(services),
      m_shown(m_offers.OnOfferBannerShowed.Subscribe([this] { HideBannerForOffer(); })) {}

void ReviveFooterController::Setup(IOfferBannerViewHost& view, ReviveFooterConfig config) {
    m_showBannerOnRelease = config.showBannerOnRelease;
    if (config.isSoftCurrencyActive) {
        m_offers.Initialize(view, {std::move(config.context), std::move(config.requestScreenKey)});
    } else {
        view.HideFooter();
    }
}

void ReviveFooterController::OnViewActivated() {
    ShowBannerIfEnabled();
    if (m_offers.IsShown()) HideBannerForOffer();
}

void ReviveFooterController::Release() {
    if (m_showBannerOnRelease) ShowBannerIfEnabled();
    m_offers.Release();
}

void ReviveFooterController::ShowBannerIfEnabled() const {
    if (Get<Services::Configuration::AdsConfigs>().inGameBannerEnabled) Get<IAdsServiceProvider>().ShowBanner();
}

void ReviveFooterController::HideBannerForOffer() const {
    if (Get<Services::Configuration::AdsConfigs>().reviveBannerOff) Get<IAdsServiceProvider>().HideBanner();
}

}
