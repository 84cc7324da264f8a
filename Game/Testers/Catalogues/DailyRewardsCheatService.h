#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsTimeSource.h"

namespace Game::Testers {

class DailyRewardsCheatService : public LiveOps::DailyRewards::DailyRewardsTimeSource {
public:
    explicit DailyRewardsCheatService(Engine::Container& services) : DailyRewardsTimeSource(services), m_work(Services()) {}

    // Makes today's reward available again whenever the popup with the daily rewards has closed.
    void RepeatReward(bool isOn);
    // Takes the day from the device's clock in UTC instead of the server time.
    void UseUtcNow(bool isOn);

    std::optional<Engine::LocalTime> CurrentTime() const override;

private:
    Engine::Task<> ForgetReward();

    Engine::ServiceTasks m_work;
    Engine::Subscription m_received;
    bool m_usesUtcNow = false;
};

}
