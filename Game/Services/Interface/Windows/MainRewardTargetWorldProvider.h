#pragma once

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"

namespace Game::Services::Windows {

// Tells windows that pay out rewards where these fly to on the main screen below them. Without a main screen that is the corner.
class MainRewardTargetWorldProvider {
public:
    using Resolver = std::function<Engine::Vector2(RewardTargetId)>;

    Engine::Vector2 GetTargetWorld(RewardTargetId target) const {
        return m_resolver ? (*m_resolver)(target) : Engine::Vector2{};
    }
    // It holds until the result goes, or until there is a newer one.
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
