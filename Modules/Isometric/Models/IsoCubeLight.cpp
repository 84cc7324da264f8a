#include "Modules/Isometric/Models/IsoCubeLight.h"

#include "Engine/Objects/Object.h"
#include "Modules/Isometric/Models/IsoModelRenderer.h"

namespace Velmora::Isometric::inline Models {

RECORD_MEMBERS(IsoCubeLight, "IsoCubeLight", top, bottom, sideX, sideZ, highlightColorX, highlightStrengthX, highlightColorZ,
               highlightStrengthZ, highlightPosition, highlightWidth, fresnelStrength, fresnelPower, fresnelMaxAngle,
               fresnelFalloff)

const IsoCubeLight* IsoCubeLight::Resolve(const Engine::Component* component) {
    return component ? component->Owner().GetInParents<IsoCubeLight>() : nullptr;
}

void IsoCubeLight::NotifyChanged() {
    Owner().ForEach<IsoModelRenderer>([](IsoModelRenderer& model) { model.Apply(); });
}

}
