#include "Game/LiveOps/Offers/OfferTimer.h"

#include <algorithm>

#include "Engine/Records/StoredTime.h"

namespace Game::LiveOps::inline Offers {

using namespace std::chrono;

static float ToSeconds(Ticks time) { return duration<float>(time).count(); }

OfferTimer::OfferTimer(Engine::Container& services, GameplayOfferNotifier& notifier, std::string_view logPrefix)
    : FeaturePart(services), m_notifier(notifier), m_logPrefix(logPrefix) {}

int32_t OfferTimer::SecondsSince(StoredTime start) const {
    const auto now = CurrentTime();
    if (!now) return -1;
    const int64_t passed = duration_cast<seconds>(*now - start.Utc()).count();
    return static_cast<int32_t>(std::clamp<int64_t>(passed, INT32_MIN, INT32_MAX));
}

bool OfferTimer::StartTimer(StoredTime start, double durationSeconds) {
    m_endShowTime = start.Utc() + duration_cast<Ticks>(duration<double>(durationSeconds));
    const auto now = CurrentTime();
    m_secondsLeft = now ? ToSeconds(*m_endShowTime - *now) : static_cast<float>(durationSeconds);
    if (!now || m_secondsLeft <= 0) return false;

    const int countdown = ++m_lastCountdown;
    m_countdowns[countdown] = Get<Services::Time::TimerHandler>().AddTimer({
        .periodicCallback = [this](double) { OnTimerTick(); },
        .timeRange = m_secondsLeft,
        .endCallback =
            [this, countdown] {
                m_countdowns.erase(countdown);
                OnTimerEnd();
            },
    });
    m_notifier.TimerStart.Fire(*m_endShowTime - *now);
    m_logger.Debug("{0}Timer started: {1}", m_logPrefix, m_secondsLeft);
    return true;
}

void OfferTimer::StopTimer() {
    m_secondsLeft = 0;
    m_countdowns.clear();
}

void OfferTimer::OnTimerTick() {
    const auto now = CurrentTime();
    if (!now) return;
    const Ticks left = *m_endShowTime - *now;
    m_secondsLeft = ToSeconds(left);
    if (left >= Ticks()) return m_notifier.TimerTick.Fire(left);
    StopTimer();
    OnTimerEnd();
}

void OfferTimer::OnTimerEnd() {
    m_secondsLeft = 0;
    m_notifier.TimerEnd.Fire();
    m_logger.Debug("{0}Timer ended: {1}", m_logPrefix, m_secondsLeft);
    TimerEnd.Fire();
}

}
