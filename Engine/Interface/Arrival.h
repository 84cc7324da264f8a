#pragma once

#include "Engine/Interface/Area.h"
#include "Engine/Movement/Tweens.h"

namespace Engine {

// Has its object spring up and fade in. A finger that is faster finds it whole.
class Arrival : public AreaPart {
public:
    explicit Arrival(Tweens& tweens) : m_tweens(tweens) {}

    // So many seconds later.
    void Begin(float delay);
    // It is there at once.
    void End();

    RECORD(Arrival);

protected:
    void OnDisable() override;

private:
    Tweens& m_tweens;
    Tween m_growing;
    Tween m_fading;
    // As it will be.
    Vector3 m_scale;
    float m_alpha = 1;
};

}
