/*
 * Starts the emitter after the graphic is enabled, and stops it before the graphic is disabled.
 */
#include "Engine/Interface/ParticleImage.h"

#include "Engine/Interface/Interface.h"

namespace Engine {

RECORD_MEMBERS_OF(ParticleImage, Graphic, "ParticleImage", EMITTER_MEMBERS)

void ParticleImage::OnEnable() {
    Graphic::OnEnable();
    Appear(Owner(), Interface().Sprites());
}

void ParticleImage::OnDisable() {
    Disappear();
    Graphic::OnDisable();
}

}
