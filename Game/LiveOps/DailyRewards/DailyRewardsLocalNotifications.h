#pragma once

#include "Game/LiveOps/DailyRewards/DailyRewardsService.h"
#include "Game/LiveOps/FeatureNotifications.h"

namespace Game::LiveOps::DailyRewards {

// Reminds the player of the daily reward at the next three noons, even if today's reward was already claimed.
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
            // Each noon is converted separately, because daylight saving time may begin or end between them.
            ScheduleReminder("DailyRewardReady", Engine::ToUtc(noon), AtNight::Wait);
        }
    }
};

}
