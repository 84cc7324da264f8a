#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsState.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::LiveOps::DailyRewards {

// The current date for the calendar: the server's time in the player's time zone.
class DailyRewardsTimeSource : protected Engine::ServiceUser {
public:
    explicit DailyRewardsTimeSource(Engine::Container& services);
    virtual ~DailyRewardsTimeSource() = default;

    Engine::Signal<> OnTimeSynced;

    // Empty while the server's time is unknown.
    virtual std::optional<Engine::LocalTime> CurrentTime() const;
    bool IsSynchronized() const { return CurrentTime().has_value(); }
    std::optional<RewardDate> CurrentRewardDate() const;

    // The next noon, when the player is reminded of the next reward. The reward itself is available from midnight.
    static Engine::LocalTime GetNextRewardReadyTime(Engine::LocalTime now);

private:
    Services::Time::IServerTimeProvider& m_serverTime = Get();
    Engine::Subscription m_synced;
};

}
