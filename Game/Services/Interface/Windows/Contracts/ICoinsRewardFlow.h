#pragma once

#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Services::Windows {

// What follows a won level: the moves that are left become coins, and then the win screen opens that fits.
class ICoinsRewardFlow {
public:
    virtual ~ICoinsRewardFlow() = default;
    // Whatever fails on the way, a win screen opens. A cancelled token ends the flight of the coins, and no coin is lost.
    virtual Engine::Task<> ShowWinOrShopWinScreen(IGameWindowView& view, int32_t movesLeft,
                                                  Engine::CancellationToken token) = 0;
};

}
