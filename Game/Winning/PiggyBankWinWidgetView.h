#pragma once

#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Winning/WinScreenContracts.h"

namespace Game::Winning {

// The piggy bank on a win screen. It appears, collects its coins and disappears.
class PiggyBankWinWidgetView : public BaseView {
public:
    void Initialize(const PiggyBankFill& fill);
    // Plays the pig's reaction to the coins. If the pig is full, a bubble says so.
    Task<> PlayPigAnimationAsync();
    Task<> AnimateProgress(float from, float to, double duration);
    Task<> PlayHideAnimation();

    // Target of the flying coins.
    Object& CoinsTarget() const { return *m_icon; }

private:
    void SetProgress(float progress);

    Control<Animator> m_widget{this, ""};
    Control<Object> m_icon{this, "Icon"};
    Control<Engine::Area> m_fill{this, "Fill"};
    Control<Label> m_time{this, "Text"};
    Control<Object> m_notification{this, "Dot"};
    Control<Animator> m_full{this, "Bubble"};
    Engine::Handle<Animator> m_pig;
    bool m_isFull = false;
};

}
