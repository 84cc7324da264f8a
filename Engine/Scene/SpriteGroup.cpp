#include "Engine/Scene/SpriteGroup.h"

#include "Engine/Objects/Object.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "Engine/Scene/TextRenderer.h"

namespace Engine {

RECORD_MEMBERS(SpriteGroup, "SpriteGroup", alpha)

void SpriteGroup::SetAlphaImmediate(float targetAlpha) {
    alpha = targetAlpha;
    Owner().ForEach<SpriteRenderer>([&](SpriteRenderer& sprite) { sprite.color.a = alpha; });
    Owner().ForEach<TextRenderer>([&](TextRenderer& text) { text.color.a = alpha; });
}

Tween SpriteGroup::FadeTo(float targetAlpha, float delay, float duration, Movement::Easing curve) {
    m_fade.Kill();
    m_fade = m_tweens.Run(*this, alpha, targetAlpha, duration, [this](float value) { SetAlphaImmediate(value); })
                 .Delayed(delay)
                 .Eased(std::move(curve));
    return m_fade;
}

}
