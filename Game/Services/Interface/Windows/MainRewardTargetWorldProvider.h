#pragma once

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"

namespace Game::Services::Windows {

// Finds the place on the main screen to which the rewards of a window fly. Without a main screen, it is (0, 0).
class MainRewardTargetWorldProvider {
public:
    using Resolver = std::function<Engine::Vector2(RewardTargetId)>;

    Engine::Vector2 GetTargetWorld(RewardTargetId target) const {
        return m_resolver ? (*m_resolver)(target) : Engine::Vector2{};
    }
    // The resolver is used until the returned action is destroyed or a new resolver is set.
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
