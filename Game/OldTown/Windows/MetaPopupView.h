#pragma once

#include "Engine/Interface/RecyclingList.h"
#include "Game/Services/Interface/Ui/Flights/ScatterFly.h"
#include "Game/Services/Interface/Ui/PopupAnimations.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::OldTown {

using Engine::CancellationToken;

// The common parts of the old town's two windows: a list, the settings of flying objects, and animations that hide the
// window to show the scene behind it.
struct IMetaPopupView : IContract {
    Signal<> ClosePressed;

    virtual Object& PopupRect() = 0;
    virtual Engine::RecyclingList& Scroller() = 0;
    virtual const Services::Ui::ScatterFlyToTargetAnimationConfig& AnimationConfig() const = 0;
    virtual Task<> PlayShowAnimation(CancellationToken token) = 0;
    virtual Task<> PlayHideAnimation(CancellationToken token) = 0;
};

template <class TContract>
class MetaPopupView : public WindowView, public TContract {
public:
    Task<> ShowAsync() override {
        co_await WindowView::ShowAsync();
        co_await m_animations->PlayShow();
    }
    Task<> CloseAsync() override { return m_animations->PlayHide(); }

    Object& PopupRect() override { return Owner(); }
    Engine::RecyclingList& Scroller() override { return *m_scroller; }
    const Services::Ui::ScatterFlyToTargetAnimationConfig& AnimationConfig() const override { return m_animationConfig; }
    Task<> PlayShowAnimation(CancellationToken token) override { return m_animations->PlayShow(std::move(token)); }
    Task<> PlayHideAnimation(CancellationToken token) override { return m_animations->PlayHide(std::move(token)); }

private:
    Control<Button> m_close{this, "Close", this->ClosePressed, Blocked::DuringShow};
    Control<Engine::RecyclingList> m_scroller{this, "Scroll/Content"};
    Control<Services::Ui::MetaQuestsPopupAnimationsComponent> m_animations{this, "Popup"};
    Services::Ui::ScatterFlyToTargetAnimationConfig m_animationConfig;
};

}
