#include "Modules/Isometric/Models/IsoSpriteRotator.h"

#include <algorithm>

#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"
#include "Engine/Objects/WorldSpace.h"
#include "Modules/Graphics/Warning.h"
#include "Modules/Isometric/Floor/IsoWorld.h"
#include "Modules/Isometric/Models/SpriteRotation.h"

namespace Velmora::Isometric::inline Models {

using Engine::Matrix3x2;
using Engine::Matrix3x4;
using Engine::Object;
using Engine::Vector2;
using Engine::Vector3;

RECORD_MEMBERS(IsoSpriteRotator, "IsoSpriteRotator", baseAngle, isoFlatten, baseScale)

namespace {

void SetWorldRotation(Object& object, Vector3 degrees) {
    const Object* parent = object.Parent();
    if (!parent) return object.SetRotation(degrees);
    const auto turn = Matrix3x4::Place({}, WorldSpaceOf(*parent).Degrees());
    const Matrix3x4 back{{turn.x.x, turn.y.x, turn.z.x}, {turn.x.y, turn.y.y, turn.z.y}, {turn.x.z, turn.y.z, turn.z.z}, {}};
    object.SetRotation((back * Matrix3x4::Place({}, degrees)).Degrees());
}

bool Differ(Vector3 a, Vector3 b) {
    const Vector3 by = a - b;
    return by.x * by.x + by.y * by.y + by.z * by.z >= 1e-10f;
}

}

void IsoSpriteRotator::SetBaseAngle(float degrees) {
    baseAngle = degrees;
    MarkDirty();
    ApplyPatch();
}

void IsoSpriteRotator::CaptureBase() {
    if (Patchable()) {
        Graphics::Warn(*this, "[IsoSpriteRotator] Mesh mode owns the transform scale - edit Base Scale directly instead.");
        return;
    }
    baseScale = Owner().Scale();
    MarkDirty();
    ApplyPatch();
}

void IsoSpriteRotator::OnEnable() {
    MarkDirty();
    PatchableMeshBehaviour::OnEnable();
    m_lateUpdate = World().Frame().OnPhase(Engine::FramePhase::LateUpdate, [this] { Apply(); });
}

void IsoSpriteRotator::OnDisable() {
    m_lateUpdate.End();
    PatchableMeshBehaviour::OnDisable();
}

void IsoSpriteRotator::OnPatchableAttached(Graphics::IPatchableMeshRenderer& patchable) {
    OnBaseMeshRebuilt(patchable.Renderer().mesh);
}

void IsoSpriteRotator::OnBaseMeshRebuilt(Graphics::Mesh& mesh) {
    m_baseVertices.clear();
    for (const auto& point : mesh.points) m_baseVertices.push_back(point.position);
    MarkDirty();
}

void IsoSpriteRotator::OnPatchableDetached(Graphics::IPatchableMeshRenderer& patchable) {
    Graphics::Mesh& mesh = patchable.Renderer().mesh;
    if (m_baseVertices.size() == mesh.points.size()) {
        for (size_t i = 0; i < mesh.points.size(); ++i) mesh.points[i].position = m_baseVertices[i];
        mesh.RecalculateBounds();
    }
    m_baseVertices.clear();
}

void IsoSpriteRotator::ApplyPatch() {
    const Object& turned = Owner().Parent() ? *Owner().Parent() : Owner();
    const FloorProjection floor(IsoWorld::ResolveAngle(this));
    const float squash = Engine::Math::Lerp(1, floor.sine / floor.cosine, std::clamp(isoFlatten, 0.0f, 1.0f));
    if (squash < 0.001f) return;
    const float delta = (WorldSpaceOf(turned).Degrees().y - baseAngle) * 0.017453292f;
    if (delta == m_appliedDelta && squash == m_appliedSquash && !Differ(baseScale, m_appliedBaseScale)) return;
    m_appliedDelta = delta;
    m_appliedSquash = squash;
    m_appliedBaseScale = baseScale;

    const Matrix3x2 matrix = TurnOnFloor(delta, squash, baseScale.Flat());
    if (Patchable()) {
        ApplyMesh(matrix);
    } else {
        ApplyTransform(matrix);
    }
}

void IsoSpriteRotator::ApplyMesh(const Matrix3x2& matrix) {
    Graphics::Mesh& mesh = Patchable()->Renderer().mesh;
    if (m_baseVertices.empty() || mesh.points.size() != m_baseVertices.size()) return;
    for (size_t i = 0; i < mesh.points.size(); ++i) {
        mesh.points[i].position = Vector3(matrix * m_baseVertices[i].Flat(), m_baseVertices[i].z * baseScale.z);
    }
    mesh.RecalculateBounds();
    SetWorldRotation(Owner(), {});
    if (Differ(Owner().Scale(), {1, 1, 1})) Owner().SetScale(1);
}

void IsoSpriteRotator::ApplyTransform(const Matrix3x2& matrix) {
    const auto [degrees, scale] = WithoutSlant(matrix);
    Vector2 around{1, 1};
    if (const Object* parent = Owner().Parent()) {
        const Matrix3x4 space = WorldSpaceOf(*parent);
        around = {space.x.Length(), space.y.Length()};
        if (around.x <= 1e-6f) around.x = 1;
        if (around.y <= 1e-6f) around.y = 1;
    }
    SetWorldRotation(Owner(), {0, 0, degrees});
    Owner().SetScale({scale.x / around.x, scale.y / around.y, baseScale.z});
}

}
