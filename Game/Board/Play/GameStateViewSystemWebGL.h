#pragma once

#include "Game/Board/Play/GameStateViewSystem.h"

namespace Game::Board {

// The same for a build that runs in a browser, where the page leaves the board room for a card on each side.
class GameStateViewSystemWebGL : public GameStateViewSystem {
public:
    using GameStateViewSystem::GameStateViewSystem;

protected:
    float RoomBeside() const override { return 2 * Card::Size.x; }
};

}
