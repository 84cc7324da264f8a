#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/ErrorReporter.h"

namespace Velmora::Boot {

// Tells other services whether the start of the application continues without waiting for the steps of
// BackgroundProcessorStep, and when these steps have ended or have run for five seconds.
class BackgroundLoadingProvider {
public:
    bool IsBackgroundLoading() const { return m_isBackgroundLoading; }
    void SwitchStateToBackground() {
        if (std::exchange(m_isBackgroundLoading, true)) return;
        StateSwitchedToBackground.Fire();
    }

    Engine::Signal<> StateSwitchedToBackground;

    // Calls `call` when the steps have ended or have run for five seconds, or at once if that has already happened.
    void CallWhenDone(std::function<void()> call) {
        if (m_isOver) return call();
        m_waiting.push_back(std::move(call));
    }
    void SetDone(const Engine::ErrorReporter& errors) {
        m_isOver = true;
        for (const auto& call : std::exchange(m_waiting, {})) errors.Guard(call);
    }

private:
    bool m_isBackgroundLoading = false;
    bool m_isOver = false;
    std::vector<std::function<void()>> m_waiting;
};

}
