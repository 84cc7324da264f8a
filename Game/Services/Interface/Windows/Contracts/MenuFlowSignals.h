#pragma once

#include "Engine/Events/ReactiveProperty.h"
#include "Engine/Events/Signal.h"

namespace Game::Services::Windows {

// A request from the main screen to the menu state. If nobody is subscribed yet, it is delivered to the next
// subscriber.
class MenuRequest {
public:
    void Fire() {
        m_isPending = !m_hasListener;
        m_requested.Fire();
    }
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

// Messages between the main screen and the game's states.
struct MenuFlowSignals {
    explicit MenuFlowSignals(const Engine::ErrorReporter& errors) : IsRootScreenShown(errors) {}

    MenuRequest PlayRequested;
    MenuRequest MiniGameRequested;
    Engine::ReactiveProperty<bool> IsRootScreenShown;  // whether the main screen is open
    // Whether a level has been opened since the start of the application.
    bool hasOpenedLevel = false;
};

}
