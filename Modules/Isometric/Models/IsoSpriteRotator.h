#pragma once

#include <limits>

#include "Modules/Graphics/PatchableMeshBehaviour.h"

namespace Velmora::Isometric::inline Models {

// Rotates a flat picture with its parent as if the picture lay on the floor, for example the shadow of an object.
class IsoSpriteRotator : public Graphics::PatchableMeshBehaviour {
public:
    // The parent's rotation, in degrees, at which the picture looks as it was drawn.
    float BaseAngle() const { return baseAngle; }
    void SetBaseAngle(float degrees);

    void MarkDirty() { m_appliedDelta = std::numeric_limits<float>::quiet_NaN(); }

    // Sets `baseScale` to the object's current scale. If the picture is a generated mesh, only logs a warning, because
    // this component then keeps the object's scale at 1.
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

    // XML templates set these members by name.
    float baseAngle = 45;
    // 0 rotates the picture in the plane of the screen, 1 in the plane of the floor.
    float isoFlatten = 0.35f;
    Engine::Vector3 baseScale{1, 1, 1};

    std::vector<Engine::Vector3> m_baseVertices;
    float m_appliedDelta = std::numeric_limits<float>::quiet_NaN();
    float m_appliedSquash = 0;
    Engine::Vector3 m_appliedBaseScale;
    Engine::Subscription m_lateUpdate;
};

}
