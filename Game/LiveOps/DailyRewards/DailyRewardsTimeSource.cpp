#include "Game/LiveOps/DailyRewards/DailyRewardsTimeSource.h"

namespace Game::LiveOps::DailyRewards {

using namespace std::chrono;

DailyRewardsTimeSource::DailyRewardsTimeSource(Engine::Container& services)
    : ServiceUser(services), m_synced(m_serverTime.OnTimeSynced.Subscribe([this] { OnTimeSynced.Fire(); })) {}

std::optional<Engine::LocalTime> DailyRewardsTimeSource::CurrentTime() const { return m_serverTime.SyncedTime(); }

std::optional<RewardDate> DailyRewardsTimeSource::CurrentRewardDate() const {
    const auto now = CurrentTime();
    if (!now) return std::nullopt;
    const auto today = floor<days>(*now);
    const year thisYear = year_month_day(today).year();
    return RewardDate{static_cast<int>(thisYear),
                      static_cast<int32_t>((today - local_days(thisYear / January / 1)).count()) + 1};
}

Engine::LocalTime DailyRewardsTimeSource::GetNextRewardReadyTime(Engine::LocalTime now) {
    const Engine::LocalTime noon = floor<days>(now) + hours(12);
    return now < noon ? noon : noon + days(1);
}

}
