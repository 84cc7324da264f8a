#pragma once

#include <cstdint>

#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/GameStateEntity.h"

namespace Game::Core::inline Events {

struct GamePlayEventData {
    LoseReason loseReason = LoseReason::None;
    int32_t movesCount = 0;  // with Continue: moves that the player gets on top
    bool lastMoveWasToHome = false;
};

using GameplayStateSwapEventQueue = SwapEventQueue<GameplayState, GamePlayEventData>;

}
