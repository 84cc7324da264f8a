#pragma once

#include <cstdint>

#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/GameStateEntity.h"

namespace Game::Core::inline Events {

struct GamePlayEventData {
    LoseReason loseReason = LoseReason::None;
    int32_t movesCount = 0;  // with Continue: number of extra moves for the player
    bool lastMoveWasToHome = false;
};

using GameplayStateSwapEventQueue = SwapEventQueue<GameplayState, GamePlayEventData>;

}
