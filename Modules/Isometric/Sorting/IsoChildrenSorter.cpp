#include "Modules/Isometric/Sorting/IsoChildrenSorter.h"

#include <algorithm>

#include "Engine/Frame/Frame.h"
#include "Engine/Frame/Jobs.h"
#include "Engine/Objects/World.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "Engine/Scene/TextRenderer.h"
#include "Modules/Graphics/Warning.h"
#include "Modules/Isometric/Floor/FloorFrame.h"
#include "Modules/Isometric/Floor/IsoWorld.h"
#include "Modules/Isometric/Models/IsoModelMesh.h"
#include "Modules/Isometric/Sorting/IsoFootprint.h"
#include "Modules/Isometric/Sorting/IsoSortable.h"
#include "Modules/Isometric/Sorting/IsometricGatherJob.h"

namespace Velmora::Isometric::inline Sorting {

using Engine::FramePhase;
using Engine::Matrix3x2;
using Engine::Matrix3x4;
using Engine::Object;
using Engine::Rect;
using Engine::SceneRenderer;
using Engine::SortingGroup;
using Engine::Vector2;
using Graphics::Warn;

RECORD_MEMBERS(IsoChildrenSorter, "IsoChildrenSorter", baseOrder)

namespace {

// For fewer objects, starting another thread and waiting for it takes longer than the work itself.
constexpr size_t ObjectsPerBatch = 1000;

// A renderer whose shape changes all the time, like smoke, counts as a single point.
Rect WorldBoundsOf(const SceneRenderer& renderer) {
    const Matrix3x2& place = renderer.Owner().WorldMatrix();
    if (const auto* sprite = dynamic_cast<const Engine::SpriteRenderer*>(&renderer)) return place.Bounds(sprite->Bounds());
    if (const auto* model = dynamic_cast<const IsoModelMesh*>(&renderer)) return model->WorldBounds();
    if (const auto* mesh = dynamic_cast<const Graphics::MeshRenderer*>(&renderer)) return place.Bounds(mesh->mesh.bounds);
    if (const auto* text = dynamic_cast<const Engine::TextRenderer*>(&renderer)) {
        return place.Bounds(Rect::Around({}, text->size));
    }
    return Rect::Around(place.Position(), {});
}

}

Object& IsoChildrenSorter::ObjectOf(size_t i) const { return m_entries[i].sortable->Owner(); }

Vector2 IsoChildrenSorter::Origin() const { return Owner().WorldPosition(); }

void IsoChildrenSorter::OnEnable() {
    m_lateUpdate = m_frame.OnPhase(FramePhase::LateUpdate, [this] { LateUpdate(); });
    for (const auto& child : Owner().Children()) {
        child->ForEach<IsoSortable>([](IsoSortable& sortable) { sortable.Attach(); });
    }
    Invalidate();
    Resort();
}

void IsoChildrenSorter::OnDisable() {
    m_lateUpdate.End();
    CompleteSort();
    m_buffers.Dispose();
}

int IsoChildrenSorter::IndexOf(const IsoSortable& sortable) const {
    const auto found = std::ranges::find(m_entries, &sortable, &Entry::sortable);
    return found == m_entries.end() ? -1 : static_cast<int>(found - m_entries.begin());
}

bool IsoChildrenSorter::Register(IsoSortable& sortable) {
    if (IndexOf(sortable) >= 0) return true;
    const std::string who = "IsoChildrenSorter '" + Owner().Name() + "': '" + sortable.Owner().Name() + "' ";
    auto* group = sortable.Owner().Get<SortingGroup>();
    if (!group) {
        Warn(sortable, who + "has no SortingGroup, entry skipped.");
        return false;
    }
    for (const Object* above = sortable.Owner().Parent(); above && above != &Owner(); above = above->Parent()) {
        if (!above->Get<IsoSortable>()) continue;
        Warn(sortable, who + "is nested under sortable '" + above->Name() +
                           "'. Nested sortables are unsupported - stacking is coordinate-based; move it out to a flat "
                           "hierarchy.");
        break;
    }
    CompleteSort();
    m_entries.push_back({.sortable = &sortable, .group = group});
    Invalidate();
    return true;
}

void IsoChildrenSorter::Unregister(IsoSortable& sortable) {
    const int index = IndexOf(sortable);
    if (index < 0) return;
    CompleteSort();
    m_entries.erase(m_entries.begin() + index);
    Invalidate();
}

void IsoChildrenSorter::MarkBakeDirty() {
    NotifyEntryChanged();
    Resort();
}

void IsoChildrenSorter::CompleteSort() {
    if (m_sort.valid()) m_sort.get();
}

void IsoChildrenSorter::CompleteSortAndApply() {
    if (!m_sort.valid()) return;
    CompleteSort();
    ApplyOrdersAndDepths();
}

void IsoChildrenSorter::Resort() {
    if (!IsActive()) return;
    CompleteSort();
    if (m_isStructureDirty || m_isBakeDirty) Rebuild();
    if (m_entries.empty()) return;
    for (size_t i = 0; i < m_entries.size(); ++i) {
        m_buffers.matrices[i] = WorldSpaceOf(ObjectOf(i));
        m_buffers.moved[i] = true;
    }
    ResolveStacks();
    ApplyStacks();
    RefreshBounds();
    MakeSortJob(true).Execute();
    ApplyOrdersAndDepths();
}

void IsoChildrenSorter::LateUpdate() {
    CompleteSortAndApply();
    if (m_isStructureDirty || m_isBakeDirty) return Resort();
    if (m_entries.empty()) return;

    m_anyMoved = false;
    m_jobs.ForAll(m_entries.size(), ObjectsPerBatch, [&](size_t begin, size_t end) {
        IsometricGatherJob gather{m_buffers, m_anyMoved};
        for (size_t i = begin; i < end; ++i) gather.Execute(i, ObjectOf(i));
    });
    if (!m_anyMoved) return;

    ResolveStacks();
    ApplyStacks();
    RefreshBounds();
    m_sort = m_jobs.Begin([job = MakeSortJob(false)] { job.Execute(); });
}

void IsoChildrenSorter::Rebuild() {
    m_angle = IsoWorld::ResolveAngle(this);
    m_buffers.EnsureCapacity(static_cast<int32_t>(m_entries.size()));
    m_shapes.resize(m_entries.size());
    m_elevations.resize(m_entries.size());
    m_ranks.resize(m_entries.size());
    for (size_t i = 0; i < m_entries.size(); ++i) {
        Entry& entry = m_entries[i];
        const auto* footprint = ObjectOf(i).Get<IsoFootprint>();
        const auto box = footprint && footprint->IsActive() ? footprint->TryGetFloorAabb() : std::nullopt;
        m_buffers.footprints[i] = box ? FloorBox{box->Center(), box->Size() / 2} : FloorBox();
        m_buffers.footprintZ[i] = {};
        entry.outline = box ? footprint->Points() : std::vector<Vector2>();
        entry.height = box ? footprint->Height() : 0;
        m_shapes[i].ignoresFloors = entry.sortable->IgnoreFloors();
        if (!m_isStructureDirty) continue;
        entry.renderers.clear();
        ObjectOf(i).ForEach<SceneRenderer>([&](SceneRenderer& renderer) {
            if (renderer.IsActive()) entry.renderers.emplace_back(renderer);
        });
    }
    m_isStructureDirty = m_isBakeDirty = false;
}

void IsoChildrenSorter::ResolveStacks() {
    const FloorProjection floor(m_angle);
    for (size_t i = 0; i < m_entries.size(); ++i) {
        if (!m_buffers.moved[i]) continue;
        const FloorFrame frame(m_buffers.matrices[i], floor, Origin());
        FloorShape& shape = m_shapes[i];
        shape.pivot = frame.pivot;
        shape.height = frame.scale * m_entries[i].height;
        shape.outline.clear();
        for (const Vector2 point : m_entries[i].outline) shape.outline.push_back(frame.ToScene(point));
        shape.Measure();
    }
    ResolveElevations(m_shapes, m_elevations, [this](size_t i) {
        if (std::exchange(m_hasWarnedOfCircle, true)) return;
        Warn(*m_entries[i].sortable, "IsoChildrenSorter '" + Owner().Name() + "': footprint containment cycle through '" +
                                         ObjectOf(i).Name() + "' - treating it as ground level.");
    });
}

void IsoChildrenSorter::ApplyStacks() {
    for (size_t i = 0; i < m_entries.size(); ++i) {
        const Storey storey{m_elevations[i], m_shapes[i].height};
        if (m_buffers.footprintZ[i] != storey) {
            m_buffers.footprintZ[i] = storey;
            m_buffers.moved[i] = true;
        }
        IsoSortable& sortable = *m_entries[i].sortable;
        if (m_buffers.moved[i]) sortable.KeepLift();  // the object may have been scaled
        if (std::abs(sortable.AppliedLift() - storey.elevation) > IsoSortable::LiftEpsilon) {
            sortable.ApplyLift(storey.elevation);
            m_buffers.moved[i] = true;
        }
    }
}

void IsoChildrenSorter::RefreshBounds() {
    for (size_t i = 0; i < m_entries.size(); ++i) {
        if (!m_buffers.moved[i]) continue;
        std::optional<Rect> bounds;
        for (const auto& renderer : m_entries[i].renderers) {
            if (!renderer) continue;
            const auto seen = WorldBoundsOf(*renderer);
            bounds = bounds ? bounds->Unite(seen) : seen;
        }
        const Vector2 place = m_buffers.matrices[i].position.Flat();
        m_buffers.bounds[i] = bounds ? ScreenBounds{bounds->Min(), bounds->Max()} : ScreenBounds{place, place};
    }
}

IsometricSortJob IsoChildrenSorter::MakeSortJob(bool forceAll) {
    return {.count = static_cast<int32_t>(m_entries.size()),
            .angle = m_angle,
            .origin = Origin(),
            .baseOrder = baseOrder,
            .forceAll = forceAll,
            .buffers = &m_buffers};
}

void IsoChildrenSorter::ApplyOrdersAndDepths() {
    for (size_t i = 0; i < m_entries.size(); ++i) {
        m_entries[i].group->order = m_buffers.order[i];
        m_ranks[static_cast<size_t>(m_buffers.order[i] - baseOrder)] = i;
    }
    float depth = 0;
    for (const size_t i : m_ranks) {
        depth -= m_entries[i].sortable->ZOffset();
        Matrix3x4& matrix = m_buffers.matrices[i];
        if (matrix.position.z == depth) continue;
        Object& object = ObjectOf(i);
        object.SetPosition(object.Position() + Engine::Vector3(0, 0, depth - WorldSpaceOf(object).position.z));
        // Store the new depth, so that the next search for moved objects does not take it for a movement. Leave the
        // rest of the stored matrix as it is, so that this search finds objects that have moved since the sort began.
        matrix.position.z = WorldSpaceOf(object).position.z;
    }
}

}
