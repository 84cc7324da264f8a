#pragma once

#include "Game/Board/Play/GameStateViewSystem.h"

namespace Game::Board {

// Currently not used.
class GameStateViewSystemWebGL : public GameStateViewSystem {
public:
    using GameStateViewSystem::GameStateViewSystem;

protected:
    float ExtraWidth() const override { return 2 * Card::Size.x; }
};

}
