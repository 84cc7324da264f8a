#pragma once

#include "Engine/Files/Preferences.h"
#include "Engine/Frame/Clock.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Velmora::Sessions {

// A session begins when the application starts. A focus session begins when the application starts, and again whenever
// the player returns to it.
class SessionService : public Lifecycle::IApplicationEventsListener {
public:
    SessionService(Lifecycle::ApplicationEventsInvoker& events, Engine::Files::Preferences& preferences,
                   const Engine::Clock& clock);

    void Initialize();

    int SessionNumber() const { return m_sessionNumber; }
    int SecondsSinceSessionStart() const;

    int FocusSessionsNumber() const { return m_focusSessionNumber; }
    Engine::UtcTime FocusSessionStartTime() const { return m_focusSessionStartTime; }

private:
    Engine::Task<> OnPause(bool isPaused) override;
    Engine::Task<> OnFocus(bool hasFocus) override;
    void SetInBackground(bool isInBackground);
    void StartFocusSession();

    Lifecycle::ApplicationEventsInvoker& m_events;
    Engine::Files::Preferences& m_preferences;
    const Engine::Clock& m_clock;

    int m_sessionNumber = 0;
    Engine::UtcTime m_sessionStartTime;
    int m_focusSessionNumber = 0;
    Engine::UtcTime m_focusSessionStartTime;
    bool m_isInBackground = false;
    Engine::Subscription m_listening;
};

}
