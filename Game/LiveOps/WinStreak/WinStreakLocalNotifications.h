#pragma once

#include "Game/LiveOps/FeatureNotifications.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"

namespace Game::LiveOps::WinStreak {

// Reminds the player when the next runs of the event begin, and an hour before the current run ends. Players who have
// not seen the explanation yet get no reminders.
class WinStreakLocalNotifications : public FeatureNotifications {
public:
    explicit WinStreakLocalNotifications(Engine::Container& services) : FeatureNotifications(services, "WinStreak") {}

private:
    void Plan(UtcTime now) override;

    const WinStreakService& m_streak = Get<WinStreakService>();
};

}
