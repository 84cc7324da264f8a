#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/ErrorReporter.h"

namespace Velmora::Boot {

// Tells other services about the steps of BackgroundProcessorStep.
class BackgroundLoadingProvider {
public:
    // Whether the application's start has continued without waiting for the steps to end.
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
