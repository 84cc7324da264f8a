#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/ErrorReporter.h"

namespace Velmora::Boot {

// Tells steps that take their time when the application has gone on without them, and others how long to wait for what they
// bring.
class BackgroundLoadingProvider {
public:
    bool IsBackgroundLoading() const { return m_isBackgroundLoading; }
    void SwitchStateToBackground() {
        if (std::exchange(m_isBackgroundLoading, true)) return;
        StateSwitchedToBackground.Fire();
    }

    Engine::Signal<> StateSwitchedToBackground;

    // Calls when they are done, or have taken too long: at once if that was before.
    void WhenOver(std::function<void()> call) {
        if (m_isOver) return call();
        m_waiting.push_back(std::move(call));
    }
    void SetOver(const Engine::ErrorReporter& errors) {
        m_isOver = true;
        for (const auto& call : std::exchange(m_waiting, {})) errors.Guard(call);
    }

private:
    bool m_isBackgroundLoading = false;
    bool m_isOver = false;
    std::vector<std::function<void()>> m_waiting;
};

}
