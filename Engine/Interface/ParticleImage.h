/*
 * Draws an emitter's particles as a graphic of the interface, faded by the groups around it.
 */
#pragma once

#include "Engine/Interface/Graphic.h"
#include "Engine/Scene/Emitter.h"

namespace Engine {

class ParticleImage : public Graphic, public Emitter {
public:
    ParticleImage(Engine::Interface& interface, Engine::Frame& frame) : Graphic(interface), Emitter(frame) {
        /* Particles alone don't make their object take touches. */
        touchable = false;
    }

    void Draw(Drawing::Painter& painter, Color shown) override { Emitter::Draw(painter, shown); }

    RECORD(ParticleImage);

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}
