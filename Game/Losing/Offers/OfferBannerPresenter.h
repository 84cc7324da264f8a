#pragma once

#include "Game/Losing/Offers/OfferBoxes.h"

namespace Game::Losing {

using Services::Revive::ReviveFooterBoxContent;
using Services::Revive::ReviveFooterContext;

struct IOfferBannerViewHost {
    virtual ~IOfferBannerViewHost() = default;
    virtual void ShowFooter(const ReviveFooterBoxContent& content, const OfferBoxTools& tools, bool isAnimated) = 0;
    virtual void HideFooter() = 0;
};

// Searches for a suitable offer and shows it in the window. When the offer is hidden, the presenter searches for the
// next one.
class OfferBannerPresenter : Engine::ServiceUser {
public:
    struct Request {
        ReviveFooterContext context;
        std::string placement;
        bool useAnimatedAppearing = true;
    };

    explicit OfferBannerPresenter(Engine::Container& services);

    // One of these signals fires after each search.
    Signal<> OnOfferBannerShowed;
    Signal<> OnOfferBannerFailed;

    void Initialize(IOfferBannerViewHost& view, Request request);
    // Call this when the window closes. The offer disappears with the window.
    void Release();
    bool IsShown() const { return m_hidden.IsActive(); }

private:
    Task<> SearchAsync();
    void OnFooterHidden();

    IOfferBannerViewHost* m_view = nullptr;
    Request m_request;
    Engine::Subscription m_hidden;
    Engine::TaskScope m_search;
};

}
