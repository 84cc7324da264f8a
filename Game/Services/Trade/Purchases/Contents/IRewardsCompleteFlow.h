#pragma once

#include <string>
#include <vector>

#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Purchases::inline Contents {

// Shows what was bought, and how it flies to where it is kept. The player has it already: nothing is lost if nobody looks.
class IRewardsCompleteFlow {
public:
    virtual ~IRewardsCompleteFlow() = default;

    virtual bool IsOpened() const = 0;
    // Ends when the player has seen it, at once if there is nothing to see. The screen stays open if nobody waits any more.
    // While one is open, that is the one that is waited for, and the new rewards are not shown.
    virtual Engine::Task<> ShowAsync(std::string productId) = 0;
    virtual Engine::Task<> ShowAsync(std::string productId, std::vector<Rewards::GameRewardEntry> rewards) = 0;
    // Ends at once if none is open.
    virtual Engine::Task<> WaitForCloseAsync() = 0;
};

}
