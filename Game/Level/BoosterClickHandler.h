#pragma once

#include "Game/Level/RewardedBoosterHandler.h"

namespace Game::Level {

// What a tap on a booster does: uses one, buys a pack and uses the first, leads into the shop, or shows an advertisement.
class BoosterClickHandler : Engine::ServiceUser {
public:
    BoosterClickHandler(Engine::Container& services, IGameWindowView& view)
        : ServiceUser(services), m_view(view), m_rewarded(services, view) {}

    // Whoever taps twice wants one hint, and pays for one.
    Engine::Task<> OnHintPressed(Engine::CancellationToken token);
    // With nothing to take back, the board says so, and it costs nothing.
    Engine::Task<> OnUndoPressed(Engine::CancellationToken token);
    // The player chooses where it goes, and spends it then.
    Engine::Task<> OnWildJokerPressed(Engine::CancellationToken token) {
        return ProcessBoosterClick(BoosterType::WildJoker, nullptr, std::move(token));
    }

private:
    Engine::Task<> ProcessBoosterClick(BoosterType booster, Engine::Signal<>* used, Engine::CancellationToken token);

    IGameWindowView& m_view;
    double m_lastHint = -1e9;  // when it was asked for
    RewardedBoosterHandler m_rewarded;
};

}
