/*
 * Answers touch and overlap queries by going through the boxes that are currently enabled. Boxes
 * add and remove themselves in `OnEnable` and `OnDisable`, so the list is in order of activation.
 * Bounds are calculated anew for each query, so no update is needed after an object moves.
 */
#include "Engine/Scene/Colliders.h"

#include <algorithm>

#include "Engine/Scene/Camera.h"

namespace Engine {

RECORD_MEMBERS(BoxCollider, "BoxCollider", size, offset, layer)

Vector2 Colliders::ToWorld(Vector2 pixels) const { return m_camera ? m_camera->ToWorld(pixels) : pixels; }

Object* Colliders::HitTest(Vector2 position) {
    if (!m_camera) return nullptr;
    const Vector2 point = ToWorld(position);
    BoxCollider* hit = nullptr;
    for (auto* box : m_boxes) {
        // With `<=`, a later box wins if z is equal. The cheap comparison comes first, so bounds
        // are only calculated for boxes that could still win.
        const bool isInFront = !hit || box->Owner().Position().z <= hit->Owner().Position().z;
        if (isInFront && box->WorldBounds().Contains(point)) hit = box;
    }
    return hit ? &hit->Owner() : nullptr;
}

std::vector<BoxCollider*> Colliders::Overlapping(const BoxCollider& box, uint32_t layers) const {
    std::vector<BoxCollider*> found;
    const Rect bounds = box.WorldBounds();
    for (auto* other : m_boxes) {
        // Only the other box's layer counts; the layer of `box` itself isn't checked.
        if (other != &box && (other->layer & layers) && other->WorldBounds().Overlaps(bounds)) found.push_back(other);
    }
    return found;
}

Rect BoxCollider::WorldBounds() const { return Owner().WorldMatrix().Bounds(Rect::Around(offset, size)); }

// A point inside the bounds is returned unchanged.
Vector2 BoxCollider::ClosestPoint(Vector2 point) const {
    const Rect bounds = WorldBounds();
    return {std::clamp(point.x, bounds.Left(), bounds.Right()), std::clamp(point.y, bounds.Bottom(), bounds.Top())};
}

}
