#pragma once

#include <set>
#include <string>

#include "Engine/Frame/Frame.h"

namespace Game::Services::Time {

// While the player is idle, fires BounceRequested repeatedly, which makes the hint button bounce.
class InactivityService {
public:
    explicit InactivityService(Engine::Frame& frame) : m_frame(frame) {}
    ~InactivityService() { Stop(); }

    Engine::Signal<> BecameIdle;
    Engine::Signal<> BecameActive;
    Engine::Signal<> BounceRequested;
    Engine::Signal<const std::string&> PauseSourceAdded;
    Engine::Signal<const std::string&> PauseSourceRemoved;

    // PulseInterval: seconds between two bounces. Start resets the idle delay and the pulse interval to their defaults.
    double IdleDelay() const { return m_idleDelay; }
    double PulseInterval() const { return m_pulseInterval; }
    void SetIdleDelay(double seconds) { m_idleDelay = seconds; }
    void SetPulseInterval(double seconds) { m_pulseInterval = seconds; }

    bool IsIdle() const { return m_isIdle; }
    bool IsPaused() const { return !m_pauseSources.empty(); }

    // Call Start at the start of a level, and Stop at its end. A player who is idle at the end of a level is still idle
    // in the next one, until the first touch.
    void Start();
    void Stop();

    void NotifyUserActivity();

    // Menus and ads pause the service, each with its own `source`. It continues when all sources have resumed it, and
    // then counts from zero. Both functions do nothing while no level is running.
    void Pause(const std::string& source = DefaultPauseSource);
    void Resume(const std::string& source = DefaultPauseSource);

private:
    static constexpr const char* DefaultPauseSource = "";
    static constexpr double UsualIdleDelay = 15;
    static constexpr double UsualPulseInterval = 2.5;

    void Update();
    double Now() const { return m_frame.Clock().Seconds(); }
    void ResetTimers() { m_lastActivity = m_lastPulse = Now(); }

    Engine::Frame& m_frame;
    bool m_running = false;
    bool m_isIdle = false;
    double m_idleDelay = UsualIdleDelay;
    double m_pulseInterval = UsualPulseInterval;
    double m_lastActivity = 0;
    double m_lastPulse = 0;
    std::set<std::string> m_pauseSources;
    Engine::Subscription m_eachFrame;
};

}
