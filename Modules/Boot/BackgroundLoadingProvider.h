#pragma once

#include "Engine/Events/Signal.h"

namespace Velmora::Boot {

// Tells steps that take their time when the application has gone on without them.
class BackgroundLoadingProvider {
public:
    bool IsBackgroundLoading() const { return m_isBackgroundLoading; }
    void SwitchStateToBackground() {
        m_isBackgroundLoading = true;
        StateSwitchedToBackground.Fire();
    }

    Engine::Signal<> StateSwitchedToBackground;

private:
    bool m_isBackgroundLoading = false;
};

}
