#pragma once

#include "Game/Level/RewardedBoosterHandler.h"

namespace Game::Level {

// A tap uses a booster. If the player has none, the tap buys a pack for coins and uses one booster of it. If the player
// has too few coins, the tap shows an ad that gives boosters. If BoosterService allows no ad, the shop opens instead.
class BoosterClickHandler : Engine::ServiceUser {
public:
    BoosterClickHandler(Engine::Container& services, IGameWindowView& view)
        : ServiceUser(services), m_view(view), m_rewarded(services, view) {}

    // Ignores a second tap shortly after the first, so that the player does not pay for two hints.
    Engine::Task<> OnHintPressed(Engine::CancellationToken token);
    // If no move can be undone, the game shows the reason and the tap costs nothing.
    Engine::Task<> OnUndoPressed(Engine::CancellationToken token);
    // Opens a popup in which the player chooses the joker's stack. The joker is spent with that choice.
    Engine::Task<> OnWildJokerPressed(Engine::CancellationToken token) {
        return ProcessBoosterClick(BoosterType::WildJoker, nullptr, std::move(token));
    }

private:
    Engine::Task<> ProcessBoosterClick(BoosterType booster, Engine::Signal<>* used, Engine::CancellationToken token);

    IGameWindowView& m_view;
    double m_lastHintTime = -1e9;
    RewardedBoosterHandler m_rewarded;
};

}
