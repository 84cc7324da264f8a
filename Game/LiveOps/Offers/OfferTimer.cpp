#include "Game/LiveOps/Offers/OfferTimer.h"

namespace Game::LiveOps::inline Offers {

using namespace std::chrono;

static float ToSeconds(Ticks time) { return duration<float>(time).count(); }

OfferTimer::OfferTimer(Engine::Container& services, GameplayOfferNotifier& notifier, std::string_view logPrefix)
    : FeaturePart(services), m_notifier(notifier), m_logPrefix(logPrefix) {}

bool OfferTimer::TryStartTimer(const OfferShow& show) {
    m_endShowTime = show.End();
    const auto now = CurrentTime();
    m_secondsLeft = ToSeconds(now ? *m_endShowTime - *now : show.duration);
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
