#pragma once

#include "Game/Board/Play/GameStateViewSystem.h"

namespace Game::Board {

// For browser builds: leaves room for one card on each side of the board. Currently not used.
class GameStateViewSystemWebGL : public GameStateViewSystem {
public:
    using GameStateViewSystem::GameStateViewSystem;

protected:
    float ExtraWidth() const override { return 2 * Card::Size.x; }
};

}
