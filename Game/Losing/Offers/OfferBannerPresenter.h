#pragma once

#include "Game/Losing/Offers/OfferBoxes.h"

namespace Game::Losing {

using Services::Revive::ReviveFooterBoxContent;
using Services::Revive::ReviveFooterContext;

// A window with a place for offers.
struct IOfferBannerViewHost {
    virtual ~IOfferBannerViewHost() = default;
    virtual void ShowFooter(const ReviveFooterBoxContent& content, const OfferBoxTools& tools, bool isAnimated) = 0;
    virtual void HideFooter() = 0;
};

// Finds the offer that fits, and the next one when that has made way. Each window has one of its own.
class OfferBannerPresenter : Engine::ServiceUser {
public:
    struct Request {
        ReviveFooterContext context;
        std::string placement;
        bool useAnimatedAppearing = true;
    };

    explicit OfferBannerPresenter(Engine::Container& services);

    // Each time that it has looked for one.
    Signal<> OnOfferBannerShowed;
    Signal<> OnOfferBannerFailed;

    void Initialize(IOfferBannerViewHost& view, Request request);
    // The window closes. What it shows goes with it.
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
