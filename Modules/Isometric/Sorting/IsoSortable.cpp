#include "Modules/Isometric/Sorting/IsoSortable.h"

#include <algorithm>

#include "Engine/Objects/Object.h"
#include "Modules/Isometric/Frames/FrameExecuteTask.h"
#include "Modules/Isometric/IsApproximately.h"
#include "Modules/Isometric/Sorting/IsoChildrenSorter.h"

namespace Velmora::Isometric::inline Sorting {

using Engine::Matrix3x2;
using Engine::Object;
using Engine::Vector2;

RECORD_MEMBERS(IsoSortable, "IsoSortable", ignoreFloors, zOffset, liftDurationMs, appliedLift)

namespace {

constexpr float LiftEpsilon = 1e-5f;

// What moves the children of `parent` upwards by this in the world. One that is seen from its edge has no way back for
// everything, but for what is upright in it.
Vector2 Upwards(const Object& parent, float by) {
    const Matrix3x2& m = parent.WorldMatrix();
    if (m.Determinant() != 0) return m.Inverse().Direction({0, by});
    const float size = m.a * m.a + m.b * m.b + m.c * m.c + m.d * m.d;
    return size > 0 ? Vector2{m.b, m.d} * (by / size) : Vector2();
}

}

void IsoSortable::SetIgnoreFloors(bool value) {
    if (ignoreFloors == value) return;
    ignoreFloors = value;
    NotifyChanged();
}

void IsoSortable::SetZOffset(float value) {
    if (IsApproximately(zOffset, value)) return;
    zOffset = value;
    NotifyChanged();
}

void IsoSortable::NotifyChanged() {
    if (m_sorter) m_sorter->NotifyEntryChanged();
}

void IsoSortable::Attach() {
    if (!IsActive()) return;
    const Object* parent = Owner().Parent();
    auto* sorter = parent ? parent->GetInParents<IsoChildrenSorter>() : nullptr;
    if (sorter == m_sorter.Get()) return;
    Detach();
    if (sorter && sorter->Register(*this)) m_sorter = sorter;
}

void IsoSortable::Detach() {
    if (m_sorter) m_sorter->Unregister(*this);
    m_sorter = nullptr;
}

void IsoSortable::OnDisable() {
    CancelLift();
    Detach();
}

void IsoSortable::ApplyLift(float lift) {
    if (liftDurationMs < 1) {
        CancelLift();
        SetLiftImmediate(lift);
        return;
    }
    if (m_liftTask ? IsApproximately(lift, m_liftTarget) : std::abs(lift - appliedLift) < LiftEpsilon) return;

    CancelLift();
    m_liftTarget = lift;
    const float duration = static_cast<float>(liftDurationMs) / 1000;
    m_liftTask = FrameExecuteTask::Run(
        m_driver,
        [this, lift, duration, from = appliedLift, elapsed = 0.0f](float seconds) mutable {
            elapsed += seconds;
            const float t = std::clamp(elapsed / duration, 0.0f, 1.0f);
            SetLiftImmediate(from + (lift - from) * EaseInOut(t));
            return t < 1;
        },
        [this] {
            m_liftTask = nullptr;
            // It covers others now than when it set out.
            NotifyChanged();
        });
}

void IsoSortable::SetLiftImmediate(float lift) {
    const float by = lift - appliedLift;
    if (std::abs(by) < LiftEpsilon) return;
    appliedLift = lift;
    const Vector2 up = Upwards(Owner(), by);
    for (const auto& child : Owner().Children()) child->SetPosition(child->Position().Flat() + up);
}

void IsoSortable::CancelLift() {
    if (m_liftTask) m_liftTask->Cancel();
    m_liftTask = nullptr;
}

}
