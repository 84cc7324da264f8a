#pragma once

#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Services::Windows {

// Runs after a won level: converts the remaining moves into coins, and then opens the suitable win screen.
class ICoinsRewardFlow {
public:
    virtual ~ICoinsRewardFlow() = default;
    // Opens a win screen even if an earlier step fails. A cancelled token ends the animation of the coins, but the
    // player still gets all coins.
    virtual Engine::Task<> ShowWinOrShopWinScreen(IGameWindowView& view, int32_t movesLeft,
                                                  Engine::CancellationToken token) = 0;
};

}
