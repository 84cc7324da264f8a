#pragma once

#include "Game/Losing/Offers/OfferBannerPresenter.h"
#include "Game/Losing/Offers/ReviveFooterBoxView.h"

namespace Game::Losing {

// Base of the popups that open when a level is lost or lives are missing.
template <class TContract>
class LivesPopupView : public GameAnimatedWindowView, public TContract {
public:
    void PreInitialize() override { m_offerBanner = &Add<ReviveFooterBoxView>(*m_panel, "Losing/Footer"); }
    void ShowFooter(const ReviveFooterBoxContent& content, const OfferBoxTools& tools, bool isAnimated) override {
        m_offerBanner->Show(content, tools, isAnimated);
    }
    void HideFooter() override { m_offerBanner->Hide(); }

private:
    Control<Object> m_panel{this, "Panel"};
    ReviveFooterBoxView* m_offerBanner = nullptr;
};

}
