#include "Engine/Scene/ParticleRenderer.h"

namespace Engine {

RECORD_MEMBERS_OF(ParticleRenderer, Sorted, "ParticleRenderer", EMITTER_MEMBERS)

void ParticleRenderer::OnEnable() {
    SceneRenderer::OnEnable();
    Appear(Owner(), Scene().Sprites());
}

void ParticleRenderer::OnDisable() {
    Disappear();
    SceneRenderer::OnDisable();
}

}
