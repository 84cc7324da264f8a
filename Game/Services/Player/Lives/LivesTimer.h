#pragma once

#include "Game/Services/Foundation/Time/Calendar.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"

namespace Game::Services::Lives {

// The clock for lives, in seconds since 1970.
class LivesClock {
public:
    LivesClock(const Time::IServerTimeProvider& serverTime, const Engine::Clock& clock)
        : m_serverTime(serverTime), m_clock(clock) {}

    int64_t Now() const { return Time::ToUnixSeconds(m_serverTime.SyncedUtcTime().value_or(m_clock.UtcNow())); }
    bool IsServerTime() const { return m_serverTime.SyncedUtcTime().has_value(); }

private:
    const Time::IServerTimeProvider& m_serverTime;
    const Engine::Clock& m_clock;
};

// Counts down to a time of LivesClock. The countdown continues while the device sleeps.
class LivesTimer {
public:
    struct Callbacks {
        std::function<void()> onChanged = [] {};  // called every second, and when the timer starts or ends
        std::function<void()> onFinished;
    };

    LivesTimer(Time::TimerHandler& timers, const LivesClock& clock, Callbacks callbacks)
        : m_timers(timers), m_clock(clock), m_callbacks(std::move(callbacks)) {}

    void StartUntil(int64_t finishTime) {
        m_finishTime = finishTime;
        m_timer = m_timers.AddTimer(
            {.periodicCallback = [this](double) { SecondsLeft() > 0 ? m_callbacks.onChanged() : Finish(); },
             .timeRange = static_cast<double>(finishTime - m_clock.Now()),
             .endCallback = [this] { Finish(); }});
        m_callbacks.onChanged();
    }
    void Stop() {
        if (!IsRunning()) return;
        m_timer.reset();
        m_callbacks.onChanged();
    }
    void Finish() {
        m_timer.reset();
        m_callbacks.onChanged();
        m_callbacks.onFinished();
    }

    bool IsRunning() const { return m_timer != nullptr; }
    int64_t FinishTime() const { return m_finishTime; }
    int64_t SecondsLeft() const { return IsRunning() ? std::max<int64_t>(m_finishTime - m_clock.Now(), 0) : 0; }

private:
    Time::TimerHandler& m_timers;
    const LivesClock& m_clock;
    const Callbacks m_callbacks;
    Time::Timer m_timer;
    int64_t m_finishTime = 0;
};

}
