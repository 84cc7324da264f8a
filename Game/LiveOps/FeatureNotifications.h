#pragma once

#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::LiveOps {

// The notifications that a feature sends while the game is closed. The feature derives a class whose `Plan` calls
// `ScheduleReminder` for each notification, and registers it as INotificationsDataProvider. To plan the notifications
// again, fire NotificationRescheduleRequested.
class FeatureNotifications : public Services::Notifications::INotificationsDataProvider, protected FeaturePart {
public:
    FeatureNotifications(Engine::Container& services, std::string_view channel)
        : FeaturePart(services), m_channel(channel) {}

    int32_t NotificationOrder() const override { return 1; }
    std::vector<Services::Notifications::NotificationPlan> BuildPlans() final;

protected:
    // Only called if the server's time is known.
    virtual void Plan(UtcTime now) = 0;
    // Notifications that are due at night are skipped, or wait until the morning.
    enum class AtNight : uint8_t { Skip, Wait };
    // `type` selects the text in the configuration. If `when` is in the past, schedules nothing and returns false.
    bool ScheduleReminder(std::string_view type, UtcTime when, AtNight atNight = AtNight::Skip);

private:
    const std::string m_channel;
    UtcTime m_now;
    std::vector<Services::Notifications::NotificationPlan> m_plans;
};

}
