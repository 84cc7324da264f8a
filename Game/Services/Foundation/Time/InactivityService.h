#pragma once

#include <set>
#include <string>

#include "Engine/Frame/Frame.h"

namespace Game::Services::Time {

// Notices that the player of a level has not touched it for a while, and then asks, again and again, for something that
// draws attention: the hint button bounces.
class InactivityService {
public:
    explicit InactivityService(Engine::Frame& frame) : m_frame(frame) {}
    ~InactivityService() { Stop(); }

    Engine::Signal<> BecameIdle;
    Engine::Signal<> BecameActive;
    Engine::Signal<> BounceRequested;
    Engine::Signal<const std::string&> PauseSourceAdded;
    Engine::Signal<const std::string&> PauseSourceRemoved;

    // Seconds without a touch until the player counts as idle, and from then on from one bounce to the next. Each level
    // begins with the usual ones.
    double IdleDelay() const { return m_idleDelay; }
    double PulseInterval() const { return m_pulseInterval; }
    void SetIdleDelay(double seconds) { m_idleDelay = seconds; }
    void SetPulseInterval(double seconds) { m_pulseInterval = seconds; }

    bool IsIdle() const { return m_isIdle; }
    bool IsPaused() const { return !m_pauseSources.empty(); }

    // With a level. A player who was idle when the last one ended still is.
    void Start();
    void Stop();

    // The player has touched something.
    void NotifyUserActivity();

    // Menus and advertisements pause it, each under a name of its own. It goes on when the last one has resumed it, and
    // then counts from the beginning. Nothing happens while there is no level.
    void Pause(const std::string& source = DefaultPauseSource);
    void Resume(const std::string& source = DefaultPauseSource);

private:
    static constexpr const char* DefaultPauseSource = "";
    static constexpr double UsualIdleDelay = 15;
    static constexpr double UsualPulseInterval = 2.5;

    void Update();
    double Now() const { return m_frame.Clock().Seconds(); }
    void CountAnew() { m_lastActivity = m_lastPulse = Now(); }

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
