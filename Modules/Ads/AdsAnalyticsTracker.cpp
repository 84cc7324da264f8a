#include "Modules/Ads/AdsAnalyticsTracker.h"

namespace Velmora::Ads {

static int64_t WholeSeconds(Engine::Ticks time) { return std::chrono::duration_cast<std::chrono::seconds>(time).count(); }

Engine::Task<> AdsSessionTracker::OnPause(bool isPaused) {
    if (m_isAdsActive || std::exchange(m_isOnBackground, isPaused) || !isPaused) co_return;
    m_sessionDuration = static_cast<int32_t>(WholeSeconds(m_clock.UtcNow() - m_sessions.FocusSessionStartTime()));
    SessionEnd.Fire();
}

AdsSessionInfo AdsSessionTracker::GetSessionInfo() const {
    return {.sessionNum = m_sessions.FocusSessionsNumber(),
            .sessionStart = WholeSeconds(m_sessions.FocusSessionStartTime().time_since_epoch()),
            .sessionDuration = m_sessionDuration};
}

}
