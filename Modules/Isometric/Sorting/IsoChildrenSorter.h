#pragma once

#include <atomic>
#include <future>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Objects/Component.h"
#include "Engine/Objects/Handle.h"
#include "Modules/Isometric/Sorting/IsoSortBuffers.h"
#include "Modules/Isometric/Sorting/IsometricSortJob.h"
#include "Modules/Isometric/Sorting/Stacks.h"

namespace Engine {
class Frame;
class Jobs;
class SceneRenderer;
class SortingGroup;
}

namespace Velmora::Isometric::inline Sorting {

class IsoSortable;

// Makes sure that objects on an isometric floor are drawn from back to front. It sorts all descendants of its own object
// that have an `IsoSortable`, and lifts those that stand on another object. When one of them moves, its place in the
// order changes in the next frame.
class IsoChildrenSorter : public Engine::Component {
public:
    IsoChildrenSorter(Engine::Frame& frame, Engine::Jobs& jobs) : m_frame(frame), m_jobs(jobs) {}

    // Sorting order of the object that is furthest back. Each following object gets the next number.
    int32_t BaseOrder() const { return baseOrder; }

    // Returns false and logs a warning if the object has no SortingGroup.
    bool Register(IsoSortable& sortable);
    void Unregister(IsoSortable& sortable);
    int IndexOf(const IsoSortable& sortable) const;

    // Sorts everything now.
    void Resort();
    // CompleteSort waits for a sort that is in progress and drops its result.
    void CompleteSort();
    void CompleteSortAndApply();

    // NotifyEntryChanged and Invalidate request a full sort at the end of the frame. Call NotifyEntryChanged after
    // changes of a footprint or sortable, and Invalidate when an object's renderers have changed.
    void NotifyEntryChanged() { m_isBakeDirty = true; }
    void Invalidate() { m_isStructureDirty = true; }
    // Calls NotifyEntryChanged, then Resort.
    void MarkBakeDirty();

    void AfterLoad() { MarkBakeDirty(); }

    RECORD(IsoChildrenSorter);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnParentChanged() override { MarkBakeDirty(); }

private:
    struct Entry {
        IsoSortable* sortable;
        Engine::SortingGroup* group;
        std::vector<Engine::Handle<Engine::SceneRenderer>> renderers;
        // Outline of the footprint, in the floor units of its object.
        std::vector<Engine::Vector2> outline;
        float height;
    };

    Engine::Object& ObjectOf(size_t i) const;
    void LateUpdate();
    void Rebuild();
    void ResolveStacks();
    void ApplyStacks();
    void RefreshBounds();
    IsometricSortJob MakeSortJob(bool forceAll);
    void ApplyOrdersAndDepths();
    Engine::Vector2 Origin() const;

    int32_t baseOrder = 0;  // XML templates set this member by name

    Engine::Frame& m_frame;
    Engine::Jobs& m_jobs;
    Engine::Subscription m_lateUpdate;

    std::vector<Entry> m_entries;
    bool m_isStructureDirty = true;
    bool m_isBakeDirty = true;
    bool m_hasWarnedOfCircle = false;
    float m_angle = FloorProjection::DefaultAngle;

    // One element for each entry. `m_ranks` contains the indices of the entries in drawing order.
    std::vector<FloorShape> m_shapes;
    std::vector<float> m_elevations;
    std::vector<size_t> m_ranks;

    // A running job uses the buffers. Call CompleteSort before using them here.
    IsoSortBuffers m_buffers;
    std::atomic<bool> m_anyMoved = false;
    std::future<void> m_sort;
};

}
