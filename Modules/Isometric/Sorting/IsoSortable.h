#pragma once

#include <memory>

#include "Engine/Math/Vector2.h"
#include "Engine/Objects/Component.h"
#include "Engine/Objects/Handle.h"

namespace Velmora::Isometric::inline Frames {
class FrameExecuteDriver;
class FrameExecuteTask;
}

namespace Velmora::Isometric::inline Sorting {

class IsoChildrenSorter;

// Lets an IsoChildrenSorter sort the object, which must also have a `SortingGroup`. If the object stands on another
// one, its children are lifted to the top of the lower object. The lift does not move the object itself, because its
// position is its place on the floor.
class IsoSortable : public Engine::Component {
public:
    explicit IsoSortable(FrameExecuteDriver& driver) : m_driver(driver) {}
    ~IsoSortable() override;

    // Null if no sorter sorts this object, for example while it is inactive.
    IsoChildrenSorter* Sorter() const { return m_sorter.Get(); }

    // If true, the object stays on the ground even where it could stand on another one.
    bool IgnoreFloors() const { return ignoreFloors; }
    void SetIgnoreFloors(bool value);

    // Distance in z between this object and the one that is drawn before it.
    float ZOffset() const { return zOffset; }
    void SetZOffset(float value);

    // Smaller changes of the lift are ignored.
    static constexpr float LiftEpsilon = 1e-5f;

    // Current height of the lift, in units of the world.
    float AppliedLift() const;

    void ApplyLift(float lift);
    void SetLiftImmediate(float lift);
    void CancelLift();
    // Corrects the positions of the children after the object was scaled or rotated, so that the height of the lift
    // stays the same.
    void KeepLift();

    static float EaseInOut(float t) { return t * t * (3 - 2 * t); }

    void Attach();
    void Detach();

    void AfterLoad() { NotifyChanged(); }

    RECORD(IsoSortable);

protected:
    void OnAwake() override;
    void OnEnable() override { Attach(); }
    void OnDisable() override;
    void OnParentChanged() override { Attach(); }

private:
    void NotifyChanged();
    float UnitOfParent() const;
    Engine::Vector2 Raised() const;

    // XML templates set these members by name.
    bool ignoreFloors = false;
    float zOffset = 0;
    int32_t liftDurationMs = 100;
    // In units of the parent, so that the lift scales with the scene.
    float appliedLift = 0;

    FrameExecuteDriver& m_driver;
    Engine::Handle<IsoChildrenSorter> m_sorter;
    std::shared_ptr<FrameExecuteTask> m_liftTask;
    float m_liftTarget = 0;
    // How far the children have been moved for the lift, in the object's own coordinates.
    Engine::Vector2 m_raised;
};

}
