#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsState.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::LiveOps::DailyRewards {

// Says which day it is for the calendar: by the server's time, on the clocks where the player is.
class DailyRewardsTimeSource : protected Engine::ServiceUser {
public:
    explicit DailyRewardsTimeSource(Engine::Container& services);
    virtual ~DailyRewardsTimeSource() = default;

    // The time has become known, or is another one.
    Engine::Signal<> OnTimeSynced;

    // None before the server has been heard.
    virtual std::optional<Engine::LocalTime> CurrentTime() const;
    bool IsSynchronized() const { return CurrentTime().has_value(); }
    std::optional<RewardDate> CurrentRewardDate() const;

    // When the player may be told of the next reward, which is there from midnight: at noon.
    static Engine::LocalTime GetNextRewardReadyTime(Engine::LocalTime now);

private:
    Services::Time::IServerTimeProvider& m_serverTime = Get();
    Engine::Subscription m_synced;
};

}
