#pragma once

#include "Engine/Interface/Canvas.h"
#include "Engine/Movement/Tweens.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Modules/Windows/Control.h"

namespace Game::Level {

// Shows a short text in the upper left corner of the board: a hint, or an instruction of a tutorial.
class GameplayDescriptionPanelView : public Velmora::Windows::BaseView {
public:
    explicit GameplayDescriptionPanelView(Engine::Tweens& tweens) : m_tweens(tweens) {}
    RECORD(GameplayDescriptionPanelView);

    void SetDescriptionText(std::string_view key, Services::Windows::Description kind);
    void HideImmediate();
    void StopDescriptionAnimation() { m_descriptionAnimation.Kill(); }

private:
    static constexpr float DescriptionPanelY = 137;
    static constexpr float DescriptionPanelHeight = 306;
    static constexpr float TutorialDescriptionPanelHeight = 413;
    static constexpr float Duration = 0.3f;  // seconds for fading in, and for fading out
    static constexpr float Hold = 2;

    void Place(float y, float height);
    void AnimateDescriptionPanel();
    Engine::Tween Fade(float alpha);

    Engine::Tweens& m_tweens;
    Engine::Sequence m_descriptionAnimation;
    Velmora::Windows::Control<Engine::Area> m_panel{this, "Panel"};
    Velmora::Windows::Control<Engine::CanvasGroup> m_group{this, "Panel"};
    Velmora::Windows::Control<Engine::Label> m_text{this, "Text"};
};

}
