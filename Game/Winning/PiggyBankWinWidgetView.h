#pragma once

#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Winning/WinScreenContracts.h"

namespace Game::Winning {

class PiggyBankWinWidgetView : public BaseView {
public:
    void Initialize(const PiggyBankFill& fill);
    Task<> PlayPigAnimationAsync();
    Task<> AnimateProgress(float from, float to, double duration);
    Task<> PlayHideAnimation();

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
