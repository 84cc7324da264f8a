#pragma once

#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Component.h"

namespace Engine {

// Gives every sprite and text of the world on its object and below it one transparency, also those that are not active.
class SpriteGroup : public Component {
public:
    explicit SpriteGroup(Tweens& tweens) : m_tweens(tweens) {}

    float alpha = 1;

    void SetAlphaImmediate(float targetAlpha);
    // In place of a fade that is under way, it goes on from where that one is.
    Tween FadeTo(float targetAlpha, float delay, float duration, Movement::Easing curve);

    // A clip may have changed it.
    void AfterLoad() { SetAlphaImmediate(alpha); }

    RECORD(SpriteGroup);

protected:
    void OnAwake() override { SetAlphaImmediate(alpha); }

private:
    Tweens& m_tweens;
    Tween m_fade;
};

}
