#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsTimeSource.h"

namespace Game::Testers {

// The time of the reward calendar, by which testers get another day, or the same one again. It holds until the game ends.
class DailyRewardsCheatService : public LiveOps::DailyRewards::DailyRewardsTimeSource {
public:
    explicit DailyRewardsCheatService(Engine::Container& services) : DailyRewardsTimeSource(services), m_work(Services()) {}

    // Today's reward is there again whenever the calendar opens.
    void RepeatReward(bool isOn);
    // The day is that of the device's clock in UTC.
    void UseUtcNow(bool isOn);

    std::optional<Engine::LocalTime> CurrentTime() const override;

private:
    Engine::Task<> ForgetReward();

    Engine::ServiceTasks m_work;
    Engine::Subscription m_received;
    bool m_usesUtcNow = false;
};

}
