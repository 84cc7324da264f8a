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

// Draws what stands below it as it stands on the floor. Every `IsoSortable` there has its place in the order, moves up onto
// what it stands on, and nobody has to say that it has moved: what is worked out in one frame is seen in the next. A scene
// in which nothing moves costs a look at each place.
class IsoChildrenSorter : public Engine::Component {
public:
    IsoChildrenSorter(Engine::Frame& frame, Engine::Jobs& jobs) : m_frame(frame), m_jobs(jobs) {}

    // The sorting order of the one at the very back. Each one before it has one more.
    int32_t BaseOrder() const { return baseOrder; }

    // False if it cannot be sorted, which is said in the log.
    bool Register(IsoSortable& sortable);
    void Unregister(IsoSortable& sortable);
    // -1 if it isn't here.
    int IndexOf(const IsoSortable& sortable) const;

    // Sorts everything now.
    void Resort();
    // Waits for what is being worked out, and drops it or puts it to use.
    void CompleteSort();
    void CompleteSortAndApply();

    // Has everything sorted with the next frame: because a footprint or the like is different, or because other things are
    // seen of an object.
    void NotifyEntryChanged() { m_isBakeDirty = true; }
    void Invalidate() { m_isStructureDirty = true; }
    // The same as the first, and at once.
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
        // Of its footprint, in its own floor units.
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

    int32_t baseOrder = 0;  // the name stands in templates

    Engine::Frame& m_frame;
    Engine::Jobs& m_jobs;
    Engine::Subscription m_lateUpdate;

    std::vector<Entry> m_entries;
    bool m_isStructureDirty = true;
    bool m_isBakeDirty = true;
    bool m_hasWarnedOfCircle = false;
    float m_angle = FloorProjection::DefaultAngle;

    // One for each entry.
    std::vector<FloorShape> m_shapes;
    std::vector<float> m_elevations;
    std::vector<size_t> m_ranks;

    // A job that is under way has the buffers until it is waited for.
    IsoSortBuffers m_buffers;
    std::atomic<bool> m_anyMoved = false;
    std::future<void> m_sort;
};

}
