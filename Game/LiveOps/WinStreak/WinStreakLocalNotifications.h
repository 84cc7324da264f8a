#pragma once

#include "Game/LiveOps/FeatureNotifications.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"

namespace Game::LiveOps::WinStreak {

class WinStreakLocalNotifications : public FeatureNotifications {
public:
    explicit WinStreakLocalNotifications(Engine::Container& services) : FeatureNotifications(services, "WinStreak") {}

private:
    void Plan(UtcTime now) override;

    const WinStreakService& m_streak = Get<WinStreakService>();
};

}
