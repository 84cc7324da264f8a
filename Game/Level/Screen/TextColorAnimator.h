#pragma once

#include "Engine/Interface/Label.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"

namespace Game::Level {

// Highlights changes of a number.
class TextColorAnimator : public Engine::AreaPart {
public:
    explicit TextColorAnimator(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Color highlightColor;
    Engine::Color redHighlightColor;
    Engine::Color defaultColor;
    Engine::Color lastMoves;
    bool adaptiveHighlight = false;  // a low number flashes in redHighlightColor
    Engine::Reference<Engine::Label> target;
    Engine::Ease ease = Engine::Ease::Linear;
    float duration = 0.3f;  // seconds for each half of a flash
    float bounceDuration = 0.15f;
    float startBounceYValue = 0.85f;
    float startBounceXValue = 1.05f;
    float middleXBounceValue = 0.9f;
    float middleYBounceValue = 1;
    float valueDuration = 0.5f;
    RECORD(TextColorAnimator);

    Engine::Tween PulseToWhite();
    void SwitchToRed() { Switch(true); }
    void SwitchToDefault() { Switch(false); }
    Engine::Tween AnimateToValue(int32_t startValue, int32_t endValue);

private:
    void Switch(bool isRed);
    void Bounce();

    Engine::Tweens& m_tweens;
    Engine::Tween m_pulse;
    Engine::Sequence m_bounce;
    Engine::Tween m_value;
    bool m_isSwitchedToRed = false;
};

}
