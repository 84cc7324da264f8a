#pragma once

#include <limits>

#include "Modules/Graphics/PatchableMeshBehaviour.h"

namespace Velmora::Isometric::inline Models {

// Turns a flat picture as if it lay on the floor below whatever its parent turns, such as the shadow of a thing.
class IsoSpriteRotator : public Graphics::PatchableMeshBehaviour {
public:
    // The parent's turn, in degrees, at which the picture is seen as it was drawn.
    float BaseAngle() const { return baseAngle; }
    void SetBaseAngle(float degrees);

    // Has it turned anew, also if nothing it knows of has changed.
    void MarkDirty() { m_appliedDelta = std::numeric_limits<float>::quiet_NaN(); }

    // Takes the object's scale as that of the picture at its base angle.
    void CaptureBase();

    void AfterLoad() {
        MarkDirty();
        PatchableMeshBehaviour::AfterLoad();
    }

    RECORD(IsoSpriteRotator);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void ApplyPatch() override;
    void OnPatchableAttached(Graphics::IPatchableMeshRenderer& patchable) override;
    void OnPatchableDetached(Graphics::IPatchableMeshRenderer& patchable) override;
    void OnBaseMeshRebuilt(Graphics::Mesh& mesh) override;

private:
    void ApplyMesh(const Engine::Matrix3x2& matrix);
    void ApplyTransform(const Engine::Matrix3x2& matrix);

    // These names stand in templates.
    float baseAngle = 45;
    // How much of the floor's slant the picture gets, from 0 to 1.
    float isoFlatten = 0.35f;
    Engine::Vector3 baseScale{1, 1, 1};

    std::vector<Engine::Vector3> m_baseVertices;
    float m_appliedDelta = std::numeric_limits<float>::quiet_NaN();
    float m_appliedSquash = 0;
    Engine::Vector3 m_appliedBaseScale;
    Engine::Subscription m_lateUpdate;
};

}
