#pragma once

#include "Engine/Events/ReactiveProperty.h"
#include "Engine/Events/Signal.h"

namespace Game::Services::Windows {

// A wish of the main screen. One that comes before the menu listens waits for it.
class MenuRequest {
public:
    void Fire() {
        m_isPending = !m_hasListener;
        m_requested.Fire();
    }
    // Nobody wants it any more.
    void Reset() { m_isPending = false; }

    [[nodiscard]] Engine::DisposableAction Subscribe(std::function<void()> handler) {
        auto subscription = std::make_shared<Engine::Subscription>(m_requested.Subscribe(std::move(handler)));
        m_hasListener = true;
        if (std::exchange(m_isPending, false)) m_requested.Fire();
        return Engine::DisposableAction([this, subscription] {
            subscription->End();
            m_hasListener = false;
        });
    }

private:
    Engine::Signal<> m_requested;
    bool m_hasListener = false;
    bool m_isPending = false;
};

// What the main screen tells the state that it belongs to.
struct MenuFlowSignals {
    explicit MenuFlowSignals(const Engine::ErrorReporter& errors) : IsRootScreenShown(errors) {}

    // Everything before a level is done, and the game shall enter it.
    MenuRequest PlayRequested;
    MenuRequest MiniGameRequested;
    Engine::ReactiveProperty<bool> IsRootScreenShown;
    // The player comes from a level, or it did not begin.
    bool hasLeftLevel = false;
};

}
