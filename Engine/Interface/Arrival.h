#pragma once

#include "Engine/Interface/Area.h"
#include "Engine/Movement/Tweens.h"

namespace Engine {

// Lets its object appear with a short animation: it grows and fades in.
class Arrival : public AreaPart {
public:
    explicit Arrival(Tweens& tweens) : m_tweens(tweens) {}

    // Hides the object, and starts the animation after `delay` seconds.
    void Begin(float delay);
    void End();

    RECORD(Arrival);

protected:
    void OnDisable() override;

private:
    Tweens& m_tweens;
    Tween m_growing;
    Tween m_fading;
    // Scale and alpha at the end of the animation.
    Vector3 m_scale;
    float m_alpha = 1;
};

}
