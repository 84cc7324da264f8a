#pragma once

#include <string>
#include <vector>

#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Purchases::inline Contents {

// Shows the rewards of a purchase and their flight to the counters. The player owns them already, so nothing is lost if
// the screen is skipped.
class IRewardsCompleteFlow {
public:
    virtual ~IRewardsCompleteFlow() = default;

    virtual bool IsOpened() const = 0;
    // The task ends when the player has closed the screen, or at once if there is nothing to show. Cancelling the task
    // leaves the screen open. If the screen of an earlier purchase is still open, the task waits for that screen, and
    // the new rewards are not shown.
    virtual Engine::Task<> ShowAsync(std::string productId) = 0;
    virtual Engine::Task<> ShowAsync(std::string productId, std::vector<Rewards::GameRewardEntry> rewards) = 0;
    // Ends at once if no screen is open.
    virtual Engine::Task<> WaitForCloseAsync() = 0;
};

}
