#include "Game/Level/Screen/TextColorAnimator.h"

#include <cmath>

#include "Engine/Movement/Properties.h"

namespace Game::Level {

using Engine::Tween;
using Engine::Vector3;

RECORD_MEMBERS(TextColorAnimator, "TextColorAnimator", highlightColor, redHighlightColor, defaultColor, lastMoves,
               adaptiveHighlight, target, ease, duration, bounceDuration, startBounceYValue, startBounceXValue,
               middleXBounceValue, middleYBounceValue, valueDuration)

Tween TextColorAnimator::PulseToWhite() {
    m_pulse.Complete();
    m_bounce.Complete();
    if (!target) return {};
    const Engine::Color color = adaptiveHighlight && m_isSwitchedToRed ? redHighlightColor : highlightColor;
    m_pulse =
        m_tweens.To(MemberOf(*target, &Engine::Label::color), color, duration).Eased(ease).Looped(2, Engine::Loop::Yoyo);
    Bounce();
    return m_pulse;
}

void TextColorAnimator::Bounce() {
    Engine::Object& text = target->Owner();
    const auto to = [&](float x, float y) {
        return m_tweens.To(ScaleOf(text), Vector3(x, y, 1), bounceDuration).Eased(Engine::Ease::InOutSine);
    };
    m_bounce = m_tweens.NewSequence(text)
                   .Append(to(startBounceXValue, startBounceYValue))
                   .Append(to(middleXBounceValue, middleYBounceValue))
                   .Append(to(1, 1));
}

void TextColorAnimator::Switch(bool isRed) {
    if (!target) return;
    m_isSwitchedToRed = isRed;
    target->color = isRed ? lastMoves : defaultColor;
}

Tween TextColorAnimator::AnimateToValue(int32_t startValue, int32_t endValue) {
    m_value.Complete();
    if (!target) return {};
    m_value = m_tweens
                  .Run(target->Owner(), static_cast<double>(startValue), endValue, valueDuration,
                       [this](double value) { target->SetText(std::to_string(std::lrint(value))); })
                  .Eased(ease);
    return m_value;
}

}
