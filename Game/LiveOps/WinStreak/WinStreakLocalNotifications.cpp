#include "Game/LiveOps/WinStreak/WinStreakLocalNotifications.h"

namespace Game::LiveOps::WinStreak {

using namespace std::chrono;

void WinStreakLocalNotifications::Plan(UtcTime now) {
    constexpr int MaxStarts = 16;
    constexpr auto Horizon = hours(72);
    if (!m_streak.IsEnabled() || m_streak.ShouldShowInfoPopup()) return;
    if (m_streak.IsRunning()) ScheduleReminder("WinStreakEnd", now + m_streak.TimeLeft() - hours(1));

    const auto coming = m_streak.ComingPeriod();
    const auto interval = m_streak.Config().RepeatInterval();
    if (!coming) return;
    int starts = 0;
    for (UtcTime start = coming->start; start <= now + Horizon && starts < MaxStarts; start += interval) {
        if (ScheduleReminder("WinStreakStart", start)) ++starts;
        if (interval <= minutes()) break;
    }
}

}
