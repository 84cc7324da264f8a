#pragma once

#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/LiveOps/FeatureNotifications.h"

namespace Game::LiveOps::Digging {

class DiggingLocalNotifications : public FeatureNotifications {
public:
    explicit DiggingLocalNotifications(Engine::Container& services) : FeatureNotifications(services, "Digging_channel") {}

private:
    void Plan(UtcTime now) override {
        const auto& digging = Get<DiggingService>();
        const auto coming = digging.ComingPeriod();
        if (!digging.IsEnabled() || !coming || LevelNumber() <= Get<Configuration::DiggingConfig>().minLevel) return;
        ScheduleReminder("DiggingStart", coming->start);
        const bool isCompleted = digging.IsRunning() && digging.IsCompleted();
        // A run keeps its end, even if the configuration changes.
        const UtcTime end = digging.IsRunning() ? now + digging.TimeLeft() : coming->end;
        if (!isCompleted) ScheduleReminder("DiggingRemind", end - std::chrono::hours(2));
    }
};

}
