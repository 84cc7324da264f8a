#pragma once

#include <memory>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/ReactiveProperty.h"
#include "Engine/Frame/Frame.h"

namespace Game::Services::TopBar {

// Whether the player can tap the coin counter of the top bar.
class CoinsButtonStateService {
public:
    explicit CoinsButtonStateService(Engine::Container& services)
        : m_isActive(services.Get<Engine::Frame>().Errors(), true) {}

    const Engine::ReactiveProperty<bool>& IsActive() const { return m_isActive; }
    void SetBaseActive(bool isActive) {
        m_isBaseActive = isActive;
        Recompute();
    }

    // The button is inactive until the returned handle is destroyed.
    [[nodiscard]] std::shared_ptr<void> PushSuppression() {
        ++m_suppressionCount;
        Recompute();
        return {this, [life = std::weak_ptr(m_life)](CoinsButtonStateService* service) {
                    if (!life.lock()) return;
                    --service->m_suppressionCount;
                    service->Recompute();
                }};
    }

private:
    void Recompute() { m_isActive.SetValue(m_isBaseActive && m_suppressionCount == 0); }

    Engine::ReactiveProperty<bool> m_isActive;
    bool m_isBaseActive = true;
    int m_suppressionCount = 0;
    std::shared_ptr<int> m_life = std::make_shared<int>();
};

}
