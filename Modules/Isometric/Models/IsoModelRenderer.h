#pragma once

#include "Engine/Objects/Component.h"
#include "Modules/Isometric/Models/ModelShader.h"

namespace Velmora::Isometric::inline Models {

// Says how the model on its object is seen: on which floor, in which light, and in which colours. An `IsoModelMesh` beside it
// draws it.
class IsoModelRenderer : public Engine::Component {
public:
    std::vector<PaletteEntry> palette;
    float heightScale = 1;
    float modelPitch = 0;
    float modelRoll = 0;

    // How far it is turned on the floor in degrees, besides its object's own turn.
    float GroundYaw() const { return groundYaw; }
    void SetGroundYaw(float degrees);

    // To be called when a value has changed.
    void Apply();
    void AfterLoad() {
        if (IsActive()) Apply();
    }

    RECORD(IsoModelRenderer);

protected:
    void OnEnable() override { Apply(); }

private:
    float groundYaw = 0;  // the name stands in templates
};

}
