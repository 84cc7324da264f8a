#pragma once

#include "Engine/Scene/Emitter.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

class ParticleRenderer : public SceneRenderer, public Emitter {
public:
    ParticleRenderer(Engine::Scene& scene, Engine::Frame& frame) : SceneRenderer(scene), Emitter(frame) {}

    void Draw(Drawing::Painter& painter) override { Emitter::Draw(painter, {}); }

    RECORD(ParticleRenderer);

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}
