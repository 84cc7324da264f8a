#include "Game/Services/Foundation/Time/TimerHandler.h"

#include <algorithm>
#include <cassert>
#include <cmath>

namespace Game::Services::Time {

using Velmora::Lifecycle::ListenerPriorityLevel;

static constexpr int MaxPeriodicCatchUpTicksPerFrame = 8;

struct TimerHandler::Running {
    TimerInfo info;
    double untilTick;
    std::optional<double> untilEnd;
    const double addedAt;
    const Engine::ErrorReporter& errors;

    void AdvanceEnd(double seconds) {
        if (!untilEnd || (*untilEnd -= seconds) > 0) return;
        untilEnd.reset();
        if (info.endCallback) errors.Guard(info.endCallback);
    }

    // `isKept` returns whether the owner still holds the timer. A callback may release it.
    template <class IsKept>
    void AdvanceTicks(double seconds, IsKept isKept) {
        untilTick -= seconds;
        if (info.catchUpMode == PeriodicCatchUpMode::None && untilTick < 0) {
            Tick(-std::exchange(untilTick, info.period));
        }
        for (int i = 0; i < MaxPeriodicCatchUpTicksPerFrame && untilTick < 0 && isKept(); ++i) {
            const double late = -untilTick;
            untilTick += info.period;
            Tick(late);
        }
        if (untilTick < 0) untilTick = std::fmod(untilTick, info.period);
        if (untilTick < 0) untilTick += info.period;
    }

    void Tick(double late) {
        if (info.periodicCallback) errors.Guard([&] { info.periodicCallback(late); });
    }
};

TimerHandler::TimerHandler(Engine::Frame& frame, IServerTimeProvider& serverTime,
                           Velmora::Lifecycle::ApplicationEventsInvoker& events)
    : m_frame(frame), m_serverTime(serverTime), m_lastTimestamp(frame.Clock().Seconds()),
      m_eachFrame(frame.OnPhase(Engine::FramePhase::Update, [this] { Advance(); })),
      m_applicationEvents(events.AddListener(*this, ListenerPriorityLevel::High)) {}

Timer TimerHandler::AddTimer(TimerInfo info) {
    assert(info.period > 0);
    const double period = info.period;
    const auto timeRange = info.timeRange;
    auto timer = std::make_shared<Running>(std::move(info), period, timeRange, m_frame.Clock().Seconds(), m_frame.Errors());
    m_timers.push_back(timer);
    return timer;
}

// Skips timers that `function` adds.
template <class Function>
void TimerHandler::ForEach(Function function) {
    for (size_t i = 0, count = m_timers.size(); i < count; ++i) {
        if (const auto timer = m_timers[i].lock()) function(timer);
    }
}

void TimerHandler::Advance() {
    const double now = m_frame.Clock().Seconds();
    const double last = std::exchange(m_lastTimestamp, now);
    // After the application was paused, the first frame is as long as the pause. A timer that was added in this frame
    // must not count the pause.
    const auto passed = [&](const auto& timer) { return now - std::max(last, timer->addedAt); };
    std::erase_if(m_timers, [](const auto& timer) { return timer.expired(); });
    ForEach([&](const auto& timer) { timer->AdvanceEnd(passed(timer)); });
    ForEach([&](const auto& timer) { timer->AdvanceTicks(passed(timer), [&] { return timer.use_count() > 1; }); });
}

void TimerHandler::ForceRefreshPeriodicTimers() {
    ForEach([](const auto& timer) { timer->Tick(0); });
}

Engine::Task<> TimerHandler::OnFocus(bool hasFocus) {
    if (!hasFocus) co_return;
    co_await m_serverTime.ForceUpdateServerTimeAsync();
    m_lastTimestamp = m_frame.Clock().Seconds();
    ForceRefreshPeriodicTimers();
}

}
