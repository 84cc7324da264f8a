#pragma once

#include <vector>

#include "Game/Board/BoardContext.h"
#include "Game/Board/GameplaySignals.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// Lets testers act on a level while it is played.
class CheatObservableSystem : public Core::CoreSystem {
public:
    CheatObservableSystem(Core::LogicWorld& logicWorld, GameplaySignals& signals, IGameWindowView& window)
        : m_world(logicWorld), m_signals(signals), m_window(window) {}

    void Initialize() override;
    void Destroy() override { m_subscriptions.clear(); }

private:
    void ForceWinCheat();
    void ChangeMovesAmountCheat(int amount);

    Core::LogicWorld& m_world;
    GameplaySignals& m_signals;
    IGameWindowView& m_window;
    std::vector<Engine::Subscription> m_subscriptions;
};

}
