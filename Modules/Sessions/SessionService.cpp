#include "Modules/Sessions/SessionService.h"

namespace Velmora::Sessions {

static constexpr std::string_view SessionsNumberKey = "SessionsNumberKey";
static constexpr std::string_view FocusSessionNumberKey = "SessionCountKey";

SessionService::SessionService(Lifecycle::ApplicationEventsInvoker& events, Engine::Files::Preferences& preferences,
                               const Engine::Clock& clock)
    : m_events(events), m_preferences(preferences), m_clock(clock) {}

void SessionService::Initialize() {
    m_listening = m_events.AddListener(*this, Lifecycle::ListenerPriorityLevel::High);

    m_sessionStartTime = m_clock.UtcNow();
    m_sessionNumber = m_preferences.GetInt(SessionsNumberKey) + 1;
    m_preferences.SetInt(SessionsNumberKey, m_sessionNumber);
    m_preferences.Save();

    m_focusSessionNumber = m_preferences.GetInt(FocusSessionNumberKey);
    StartFocusSession();
}

int SessionService::SecondsSinceSessionStart() const {
    return static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(m_clock.UtcNow() - m_sessionStartTime).count());
}

Engine::Task<> SessionService::OnPause(bool isPaused) {
    SetInBackground(isPaused);
    co_return;
}

Engine::Task<> SessionService::OnFocus(bool hasFocus) {
    SetInBackground(!hasFocus);
    co_return;
}

// When the player leaves or returns, a pause event and a focus event usually come together.
void SessionService::SetInBackground(bool isInBackground) {
    if (std::exchange(m_isInBackground, isInBackground) == isInBackground) return;
    if (isInBackground) {
        m_preferences.SetInt(FocusSessionNumberKey, m_focusSessionNumber);
        m_preferences.Save();
    } else {
        StartFocusSession();
    }
}

void SessionService::StartFocusSession() {
    m_focusSessionStartTime = m_clock.UtcNow();
    ++m_focusSessionNumber;
}

}
