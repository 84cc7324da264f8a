#pragma once

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/LiveOps/FeatureNotifications.h"

namespace Game::LiveOps::EndlessTreasure {

class EndlessTreasureLocalNotifications : public FeatureNotifications {
public:
    explicit EndlessTreasureLocalNotifications(Engine::Container& services)
        : FeatureNotifications(services, "EndlessTreasure_channel") {}

private:
    void Plan(UtcTime) override {
        const auto& treasure = Get<EndlessTreasureService>();
        const auto period = treasure.ComingPeriod();
        if (!treasure.IsRunning() || !period) return;
        if (!ScheduleReminder("EndlessTreasureMidEvent", period->start + period->Duration() / 2)) return;
        auto& planned = Data<Saves::EndlessTreasureData>().lastNotificationPeriodStartUtc;
        if (planned.Utc() == period->start) return;
        planned = period->start;
        Save();
    }
};

}
