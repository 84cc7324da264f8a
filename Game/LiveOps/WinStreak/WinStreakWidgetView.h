#pragma once

#include <algorithm>

#include "Game/Services/Interface/Windows/Window.h"

namespace Game::LiveOps::WinStreak {

struct IWinStreakWidgetView : IContract {
    Signal<> WidgetPressed;
    virtual void SetTime(const std::string& text) = 0;
    virtual void SetupProgress(float progress) = 0;
};

// The button of the streak as a window of its own, with the template LiveOps/WinStreak/WidgetWindow. Currently not
// used: the main screen shows WinStreakWidget instead.
class WinStreakWidgetView : public AnimatedWindowView, public IWinStreakWidgetView {
public:
    void SetTime(const std::string& text) override { m_time->SetTextOrKey(text); }
    void SetupProgress(float progress) override { m_filled->anchor.max.x = ComputeVisualProgress(progress); }

    // The drawn length of the bar, from 0 to 1. Small progress is drawn longer, so that it can be seen.
    static float ComputeVisualProgress(float progress) {
        constexpr float MidStart = 0.2f, MidEnd = 0.8f, MidOutStart = 0.25f, MidOutEnd = 0.85f, MinVisible = 0.02f;
        const float part = std::clamp(progress, 0.0f, 1.0f);
        if (part == 0) return 0;
        if (part <= MidStart) {
            const float left = 1 - part / MidStart;
            return std::max(MinVisible, (1 - left * left) * MidOutStart);
        }
        if (part <= MidEnd) return std::lerp(MidOutStart, MidOutEnd, (part - MidStart) / (MidEnd - MidStart));
        const float beyond = (part - MidEnd) / (1 - MidEnd);
        return MidOutEnd + beyond * beyond * (1 - MidOutEnd);
    }

private:
    Control<Button> m_widget{this, "Widget", WidgetPressed, Velmora::Windows::Blocked::DuringShow};
    Control<Label> m_time{this, "Text"};
    Control<Engine::Area> m_filled{this, "Progress/Fill"};
};

}
