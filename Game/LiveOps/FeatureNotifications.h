#pragma once

#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::LiveOps {

// What a feature tells the player while the game is closed. Say in `Plan` what is due when; what is over by then is left out.
// Register it as INotificationsDataProvider. To have it planned anew, fire NotificationRescheduleRequested.
class FeatureNotifications : public Services::Notifications::INotificationsDataProvider, protected FeaturePart {
public:
    FeatureNotifications(Engine::Container& services, std::string_view channel)
        : FeaturePart(services), m_channel(channel) {}

    int32_t NotificationOrder() const override { return 1; }
    std::vector<Services::Notifications::NotificationPlan> BuildPlans() final;

protected:
    // Nothing is planned before the time is known.
    virtual void Plan(UtcTime now) = 0;
    // What is due at night does not come at all, or waits for the morning.
    enum class AtNight : uint8_t { Skip, Wait };
    // `type` is by which the configuration gives it a text. Says whether it will come.
    bool Remind(std::string_view type, UtcTime when, AtNight atNight = AtNight::Skip);

private:
    const std::string m_channel;
    UtcTime m_now;
    std::vector<Services::Notifications::NotificationPlan> m_plans;
};

}
