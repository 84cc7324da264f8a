#pragma once

#include "Game/Services/Foundation/Time/Calendar.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"

namespace Game::Services::Lives {

// The clock of lives, in whole seconds since 1970: the server's time if it is known, and else the device's.
class LivesClock {
public:
    LivesClock(const Time::IServerTimeProvider& serverTime, const Engine::Clock& clock)
        : m_serverTime(serverTime), m_clock(clock) {}

    int64_t Now() const { return Time::ToUnixSeconds(m_serverTime.SyncedUtcTime().value_or(m_clock.UtcNow())); }

private:
    const Time::IServerTimeProvider& m_serverTime;
    const Engine::Clock& m_clock;
};

// Counts down to a moment on that clock, also while the device sleeps with the game in front.
class LivesTimer {
public:
    struct Callbacks {
        std::function<void()> onChanged = [] {};  // every second, and when it begins or ends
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
