#pragma once

#include "Game/LiveOps/DailyRewards/DailyRewardsService.h"
#include "Game/LiveOps/FeatureNotifications.h"

namespace Game::LiveOps::DailyRewards {

// At each of the next three noons the player hears that a reward is there.
class DailyRewardsLocalNotifications : public FeatureNotifications {
public:
    explicit DailyRewardsLocalNotifications(Engine::Container& services)
        : FeatureNotifications(services, "DailyReward_channel") {}

private:
    void Plan(UtcTime) override {
        const auto shown = Get<DailyRewardsTimeSource>().CurrentTime();
        if (!Get<DailyRewardsService>().IsOpen() || !shown) return;
        Engine::LocalTime noon = DailyRewardsTimeSource::GetNextRewardReadyTime(*shown);
        for (; noon <= *shown + std::chrono::hours(72); noon += std::chrono::days(1)) {
            // Of the player's clock, also if that is changed for the summer meanwhile.
            Remind("DailyRewardReady", Engine::ToUtc(noon), AtNight::Wait);
        }
    }
};

}
