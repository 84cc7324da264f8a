#include "Modules/Isometric/Models/IsoModelRenderer.h"

#include "Engine/Objects/Object.h"
#include "Modules/Graphics/MeshRenderer.h"
#include "Modules/Isometric/Floor/IsoWorld.h"
#include "Modules/Isometric/IsApproximately.h"
#include "Modules/Isometric/Models/IsoCubeLight.h"

namespace Velmora::Isometric::inline Models {

RECORD_MEMBERS(IsoModelRenderer, "IsoModelRenderer", palette, heightScale, groundYaw, modelPitch, modelRoll)

void IsoModelRenderer::SetGroundYaw(float degrees) {
    if (IsApproximately(groundYaw, degrees)) return;
    groundYaw = degrees;
    Apply();
}

void IsoModelRenderer::Apply() {
    auto* renderer = Owner().Get<Graphics::MeshRenderer>();
    if (!renderer) return;
    const ModelLight* light = IsoCubeLight::Resolve(this);
    WriteLook({.floor = FloorProjection(IsoWorld::ResolveAngle(this)),
               .heightScale = heightScale,
               .modelPitch = modelPitch,
               .groundYaw = groundYaw,
               .modelRoll = modelRoll,
               .light = light ? *light : ModelLight(),
               .palette = palette},
              renderer->properties);
}

}
