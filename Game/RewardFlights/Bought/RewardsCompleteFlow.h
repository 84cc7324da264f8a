#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Trade/Purchases/Contents/IRewardsCompleteFlow.h"

namespace Game::RewardFlights::Bought {

// Opens the window with the rewards of a purchase, which are already in the player's save. The counters of coins and
// lives change when these rewards land on them, or at the latest when the window closes.
class RewardsCompleteFlow : public Services::Purchases::IRewardsCompleteFlow, Engine::ServiceUser {
public:
    explicit RewardsCompleteFlow(Engine::Container& services);

    bool IsOpened() const override { return m_closed.has_value(); }
    Engine::Task<> ShowAsync(std::string productId) override;
    Engine::Task<> ShowAsync(std::string productId, std::vector<Services::Rewards::GameRewardEntry> rewards) override;
    Engine::Task<> WaitForCloseAsync() override;

private:
    Engine::Task<> OpenAsync(std::vector<Services::Rewards::GameRewardEntry> rewards);

    std::optional<Engine::TaskSource<>> m_closed;
    Engine::ServiceTasks m_showing;
};

}
