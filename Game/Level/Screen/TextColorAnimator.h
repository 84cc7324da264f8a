#pragma once

#include "Engine/Interface/Label.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"

namespace Game::Level {

// Draws the eye to a number: it flashes and bounces when it changes, counts up, and has another colour while it is low. What
// is asked for anew first brings the last of its kind to its end.
class TextColorAnimator : public Engine::AreaPart {
public:
    explicit TextColorAnimator(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Color highlightColor;
    Engine::Color redHighlightColor;
    Engine::Color defaultColor;
    Engine::Color lastMoves;
    bool adaptiveHighlight = false;  // a low number flashes in a colour of its own
    Engine::Reference<Engine::Label> target;
    Engine::Ease ease = Engine::Ease::Linear;
    float duration = 0.3f;  // seconds; it flashes for twice as long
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
    // In whole numbers.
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
