#pragma once

#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Component.h"

namespace Engine {

// Sets the same alpha for all sprites and texts on its object and below it, including inactive ones.
class SpriteGroup : public Component {
public:
    explicit SpriteGroup(Tweens& tweens) : m_tweens(tweens) {}

    float alpha = 1;

    void SetAlphaImmediate(float targetAlpha);
    // Replaces a fade that is still running.
    Tween FadeTo(float targetAlpha, float delay, float duration, Movement::Easing curve);

    void AfterLoad() { SetAlphaImmediate(alpha); }

    RECORD(SpriteGroup);

protected:
    void OnAwake() override { SetAlphaImmediate(alpha); }

private:
    Tweens& m_tweens;
    Tween m_fade;
};

}
