#pragma once

#include "Game/LiveOps/FeatureNotifications.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"

namespace Game::LiveOps::WinStreak {

// Reminds of the next streaks, and an hour before the end. Only for players who have seen the explanation.
class WinStreakLocalNotifications : public FeatureNotifications {
public:
    explicit WinStreakLocalNotifications(Engine::Container& services) : FeatureNotifications(services, "WinStreak") {}

private:
    void Plan(UtcTime now) override;

    const WinStreakService& m_streak = Get<WinStreakService>();
};

}
