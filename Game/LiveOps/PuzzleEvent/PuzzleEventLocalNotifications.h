#pragma once

#include "Game/LiveOps/FeatureNotifications.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"

namespace Game::LiveOps::PuzzleEvent {

class PuzzleEventLocalNotifications : public FeatureNotifications {
public:
    explicit PuzzleEventLocalNotifications(Engine::Container& services)
        : FeatureNotifications(services, "PuzzleEvent_channel") {}

private:
    void Plan(UtcTime) override {
        const auto& puzzle = Get<PuzzleEventSystem>();
        const auto coming = puzzle.ComingPeriod();
        const int32_t minLevel = Get<Configuration::PuzzleEventRemoteConfig>().minNotifyLevel;
        if (!puzzle.IsEnabled() || !coming || LevelNumber() < minLevel) return;
        ScheduleReminder("PuzzleEventStart", coming->start);
        if (puzzle.IsRunning() && puzzle.IsEventCompleted()) return;
        for (UtcTime day = coming->start + std::chrono::days(1); day < coming->end; day += std::chrono::days(1)) {
            ScheduleReminder("PuzzleEventRemind", day);
        }
    }
};

}
