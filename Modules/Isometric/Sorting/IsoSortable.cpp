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

IsoSortable::~IsoSortable() { CancelLift(); }

void IsoSortable::OnAwake() { m_raised = Raised(); }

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

float IsoSortable::UnitOfParent() const {
    const Matrix3x2 space = Owner().Parent() ? Owner().Parent()->WorldMatrix() : Matrix3x2();
    return std::hypot(space.c, space.d);
}

float IsoSortable::AppliedLift() const { return appliedLift * UnitOfParent(); }

void IsoSortable::ApplyLift(float lift) {
    if (liftDurationMs < 1) {
        CancelLift();
        SetLiftImmediate(lift);
        return;
    }
    const float unit = UnitOfParent();
    if (unit == 0) return;
    const float target = lift / unit;
    if (m_liftTask ? IsApproximately(target, m_liftTarget) : std::abs(target - appliedLift) < LiftEpsilon) return;

    CancelLift();
    m_liftTarget = target;
    const float duration = static_cast<float>(liftDurationMs) / 1000;
    m_liftTask = FrameExecuteTask::Run(
        m_driver,
        [this, target, duration, from = appliedLift, elapsed = 0.0f](float seconds) mutable {
            elapsed += seconds;
            const float t = std::clamp(elapsed / duration, 0.0f, 1.0f);
            SetLiftImmediate((from + (target - from) * EaseInOut(t)) * UnitOfParent());
            return t < 1;
        },
        [this] {
            m_liftTask = nullptr;
            // The lifted object covers another area than before, so it has to be sorted again.
            NotifyChanged();
        });
}

void IsoSortable::SetLiftImmediate(float lift) {
    const float unit = UnitOfParent();
    if (unit == 0 || std::abs(lift - appliedLift * unit) < LiftEpsilon) return;
    appliedLift = lift / unit;
    KeepLift();
}

void IsoSortable::KeepLift() {
    if (appliedLift == 0 && m_raised == Vector2()) return;
    const Vector2 raised = Raised();
    if (raised == m_raised) return;
    for (const auto& child : Owner().Children()) child->SetPosition(child->Position().Flat() + raised - m_raised);
    m_raised = raised;
}

Vector2 IsoSortable::Raised() const {
    const auto own = Matrix3x2::Place({}, Owner().Rotation(), Owner().Scale().Flat());
    const float upright = own.b * own.b + own.d * own.d;
    // If the object is scaled to almost no height, the divisions below would move its children very far.
    if (upright < 1e-4f) return m_raised;
    // If the object is scaled to 0 in one direction, its matrix has no inverse. The children are then lifted to the
    // right height, but may be shifted sideways.
    if (own.Determinant() == 0) return Vector2{own.b, own.d} * (appliedLift / upright);
    return own.Inverse().Direction({0, appliedLift});
}

void IsoSortable::CancelLift() {
    if (m_liftTask) m_liftTask->Cancel();
    m_liftTask = nullptr;
}

}
