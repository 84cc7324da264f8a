#include "Game/Services/Foundation/Time/InactivityService.h"

namespace Game::Services::Time {

void InactivityService::Start() {
    if (std::exchange(m_running, true)) return;
    m_idleDelay = UsualIdleDelay;
    m_pulseInterval = UsualPulseInterval;
    ResetTimers();
    m_eachFrame = m_frame.OnPhase(Engine::FramePhase::Update, [this] { Update(); });
}

void InactivityService::Stop() {
    if (!std::exchange(m_running, false)) return;
    m_eachFrame.End();
    for (const std::string& source : std::exchange(m_pauseSources, {})) PauseSourceRemoved.Fire(source);
}

void InactivityService::Update() {
    if (IsPaused()) return;
    const double now = Now();
    if (!m_isIdle && now - m_lastActivity >= m_idleDelay) {
        m_isIdle = true;
        BecameIdle.Fire();
        m_lastPulse = now - m_pulseInterval;
    }
    if (m_isIdle && now - m_lastPulse >= m_pulseInterval) {
        m_lastPulse = now;
        BounceRequested.Fire();
    }
}

void InactivityService::NotifyUserActivity() {
    m_lastActivity = Now();
    if (std::exchange(m_isIdle, false)) BecameActive.Fire();
}

void InactivityService::Pause(const std::string& source) {
    if (!m_running || !m_pauseSources.insert(source).second) return;
    if (m_pauseSources.size() == 1) ResetTimers();
    PauseSourceAdded.Fire(source);
}

void InactivityService::Resume(const std::string& source) {
    if (!m_running || m_pauseSources.erase(source) == 0) return;
    if (!IsPaused()) ResetTimers();
    PauseSourceRemoved.Fire(source);
}

}
