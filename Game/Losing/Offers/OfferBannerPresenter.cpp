#include "Game/Losing/Offers/OfferBannerPresenter.h"

#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"

namespace Game::Losing {

using Services::Revive::IRevivePopupFooterBoxService;

OfferBannerPresenter::OfferBannerPresenter(Engine::Container& services)
    : ServiceUser(services), m_search(Get<Engine::Frame>().Errors()) {}

void OfferBannerPresenter::Initialize(IOfferBannerViewHost& view, Request request) {
    Release();
    m_view = &view;
    m_request = std::move(request);
    m_search.Run(SearchAsync());
}

void OfferBannerPresenter::Release() {
    m_search.EndAll();
    m_hidden.End();
    m_view = nullptr;
}

Task<> OfferBannerPresenter::SearchAsync() {
    auto& offers = Get<IRevivePopupFooterBoxService>();
    const ReviveFooterBoxContent content = co_await offers.TryGetFooterBoxDataAsync(m_request.context, m_request.placement);
    if (!content.HasItems()) {
        m_view->HideFooter();
        OnOfferBannerFailed.Fire();
        co_return;
    }
    co_await Get<Services::Catalogues::ShopContentItemIconProvider>().InitializeAsync(
        Get<Services::Configuration::IUiVariantConfig>().UseNewUI());
    const OfferBoxTools tools{Get<Services::Localization::ITimerFormatter>(), Get<Shop::SpecialPackViewContentBuilder>()};
    m_view->ShowFooter(content, tools, m_request.useAnimatedAppearing);
    m_hidden = offers.FooterHidden.Subscribe([this] { OnFooterHidden(); });
    offers.Activate(content);
    OnOfferBannerShowed.Fire();
}

void OfferBannerPresenter::OnFooterHidden() {
    m_hidden.End();
    m_view->HideFooter();
    m_search.Run(SearchAsync());
}

}
