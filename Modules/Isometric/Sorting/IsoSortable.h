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

// Takes part in the order of an isometric scene: its object, which needs a `SortingGroup`, is drawn where it stands on the
// floor. When it comes to stand on something, what is seen of it is lifted there.
class IsoSortable : public Engine::Component {
public:
    explicit IsoSortable(FrameExecuteDriver& driver) : m_driver(driver) {}
    ~IsoSortable() override;

    // The nearest one above it; null while it has none.
    IsoChildrenSorter* Sorter() const { return m_sorter.Get(); }

    // Whether it stays on the ground also where something is to stand on. Others may still stand on it.
    bool IgnoreFloors() const { return ignoreFloors; }
    void SetIgnoreFloors(bool value);

    // How much nearer it and everything before it come to the viewer. Flat pictures have 0.
    float ZOffset() const { return zOffset; }
    void SetZOffset(float value);

    // How high it is lifted at the moment, in units of the world.
    float AppliedLift() const;

    // Moves what is seen of it to this height above the floor, smoothly if it has a time for that.
    void ApplyLift(float lift);
    void SetLiftImmediate(float lift);
    void CancelLift();
    // Has it stand as high as before, to be called when it has been scaled or turned.
    void KeepLift();

    static float EaseInOut(float t) { return t * t * (3 - 2 * t); }

    // Finds its sorter anew.
    void Attach();
    void Detach();

    // A clip or a template may have changed it.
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

    // These names stand in templates.
    bool ignoreFloors = false;
    float zOffset = 0;
    int32_t liftDurationMs = 100;
    // In units of its parent: a scene that is seen larger has higher stages as well.
    float appliedLift = 0;

    FrameExecuteDriver& m_driver;
    Engine::Handle<IsoChildrenSorter> m_sorter;
    std::shared_ptr<FrameExecuteTask> m_liftTask;
    float m_liftTarget = 0;
    // By how much its children have been moved for that, in its own space.
    Engine::Vector2 m_raised;
};

}
