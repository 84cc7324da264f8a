#pragma once

#include "Engine/Objects/Component.h"
#include "Modules/Isometric/Models/ModelShader.h"

namespace Velmora::Isometric::inline Models {

// Passes the look of a model to the `IsoModelMesh` on the same object: the values below, the angle of the `IsoWorld` and
// the light of the `IsoCubeLight`.
class IsoModelRenderer : public Engine::Component {
public:
    std::vector<PaletteEntry> palette;
    float heightScale = 1;
    float modelPitch = 0;
    float modelRoll = 0;

    // Rotation on the floor in degrees, in addition to that of the object.
    float GroundYaw() const { return groundYaw; }
    void SetGroundYaw(float degrees);

    // Call it after changing a public member.
    void Apply();
    void AfterLoad() {
        if (IsActive()) Apply();
    }

    RECORD(IsoModelRenderer);

protected:
    void OnEnable() override { Apply(); }

private:
    float groundYaw = 0;  // XML templates set this member by name
};

}
