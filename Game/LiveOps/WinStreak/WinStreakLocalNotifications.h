#pragma once

#include "Game/LiveOps/FeatureNotifications.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"

namespace Game::LiveOps::WinStreak {

// Invites to the next streaks, and warns an hour before the end. Whoever has not been told what it is hears nothing.
class WinStreakLocalNotifications : public FeatureNotifications {
public:
    explicit WinStreakLocalNotifications(Engine::Container& services) : FeatureNotifications(services, "WinStreak") {}

private:
    void Plan(UtcTime now) override;

    const WinStreakService& m_streak = Get<WinStreakService>();
};

}
