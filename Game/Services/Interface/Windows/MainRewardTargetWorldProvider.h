#pragma once

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"

namespace Game::Services::Windows {

// Provides the world positions to which rewards fly on the main screen, for example that of the bottom bar. Without a
// main screen, they are (0, 0).
class MainRewardTargetWorldProvider {
public:
    using Resolver = std::function<Engine::Vector2(RewardTargetId)>;

    Engine::Vector2 GetTargetWorld(RewardTargetId target) const {
        return m_resolver ? (*m_resolver)(target) : Engine::Vector2{};
    }
    [[nodiscard]] Engine::DisposableAction SetResolver(Resolver resolver) {
        m_resolver = std::make_shared<Resolver>(std::move(resolver));
        return Engine::DisposableAction([this, mine = m_resolver.get()] {
            if (m_resolver.get() == mine) m_resolver.reset();
        });
    }

private:
    std::shared_ptr<Resolver> m_resolver;
};

}
