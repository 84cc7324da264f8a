#pragma once

#include "Game/LiveOps/FeatureNotifications.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceSystem.h"

namespace Game::LiveOps::WeekendRace {

class WeekendRaceLocalNotifications : public FeatureNotifications {
public:
    explicit WeekendRaceLocalNotifications(Engine::Container& services)
        : FeatureNotifications(services, "WeekendRace_channel") {}

private:
    void Plan(UtcTime) override {
        constexpr auto Day = std::chrono::days(1);
        const auto& race = Get<WeekendRaceSystem>();
        const auto coming = race.ComingPeriod();
        if (!race.IsEnabledForPlayer() || !coming) return;
        ScheduleReminder("WeekendRaceStart", coming->start);
        for (UtcTime time = coming->start + Day; time < coming->end; time += Day)
            ScheduleReminder("WeekendRaceRemind", time);
    }
};

}
