#pragma once

#include <stdexcept>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/EventBinder.h"
#include "Engine/Frame/Frame.h"
#include "Game/Services/Interface/TopBar/HoodCounterView.h"

namespace Game::Services::TopBar {

// Derive presenters from HoodCounterPresenter.
class IHoodCounterPresenter : protected Engine::ServiceUser {
public:
    explicit IHoodCounterPresenter(Engine::Container& services) : ServiceUser(services) {}
    virtual ~IHoodCounterPresenter() = default;

    virtual HoodCounterView* BaseView() const = 0;
    virtual void BindView(HoodCounterView& view) = 0;
    // Called when the view is bound. The counter is still hidden.
    virtual void Initialize() = 0;
    // Called when the counter is destroyed.
    virtual void Release() {
        m_untilReleased.Dispose();
        if (auto* view = BaseView()) {
            view->Release();
            view->Owner().Destroy();
        }
    }

protected:
    template <class... Arguments, class Handler>
    void On(Engine::Signal<Arguments...>& signal, Handler handler) {
        if constexpr (std::is_same_v<std::invoke_result_t<Handler&, std::decay_t<Arguments>&...>, Engine::Task<>>) {
            m_untilReleased.Bind(signal, std::move(handler), Get<Engine::Frame>().Errors());
        } else {
            m_untilReleased.Bind(signal, std::move(handler));
        }
    }
    template <class T>
    void Keep(T thing) {
        m_untilReleased.Bind(std::move(thing));
    }

private:
    Engine::EventBinder m_untilReleased;
};

template <class TView>
class HoodCounterPresenter : public IHoodCounterPresenter {
public:
    using IHoodCounterPresenter::IHoodCounterPresenter;

    HoodCounterView* BaseView() const override { return m_view.Get(); }
    void BindView(HoodCounterView& view) override {
        auto* own = dynamic_cast<TView*>(&view);
        if (!own) throw std::logic_error("the view is not a " + std::string(Engine::KeyOf<TView>()->name));
        m_view = *own;
    }

protected:
    TView& View() const { return *m_view; }

private:
    Engine::Handle<TView> m_view;
};

}
