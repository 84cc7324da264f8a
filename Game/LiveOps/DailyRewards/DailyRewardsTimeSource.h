#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsState.h"
#include "Game/Services/Time/IServerTimeProvider.h"

namespace Game::LiveOps::DailyRewards {

// How testers get another day, or the same one again. It holds until the game ends.
struct DailyRewardsCheatService {
    bool isPopupRewardResetEnabled = false;  // today's reward is there again whenever the calendar opens
    bool isLocalUtcNowTimeEnabled = false;   // the day is that of the device's clock in UTC
    Engine::Signal<> Changed;
};

// Says which day it is for the calendar: by the server's time, on the clocks where the player is.
class DailyRewardsTimeSource : Engine::ServiceUser {
public:
    explicit DailyRewardsTimeSource(Engine::Container& services);

    // The time has become known, or is another one.
    Engine::Signal<> OnTimeSynced;

    // None before the server has been heard.
    std::optional<Engine::LocalTime> CurrentTime() const;
    bool IsSynchronized() const { return CurrentTime().has_value(); }
    std::optional<RewardDate> CurrentRewardDate() const;

    // When the player may be told of the next reward, which is there from midnight: at noon.
    static Engine::LocalTime GetNextRewardReadyTime(Engine::LocalTime now);

private:
    DailyRewardsCheatService& m_cheats = Get();
    Services::Time::IServerTimeProvider& m_serverTime = Get();
    Engine::Subscription m_changed;
    Engine::Subscription m_synced;
};

}
