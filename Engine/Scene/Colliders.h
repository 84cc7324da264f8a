#pragma once

#include <functional>
#include <vector>

#include "Engine/Input/TouchInput.h"
#include "Engine/Math/Rect.h"
#include "Engine/Objects/Object.h"

namespace Engine {

class BoxCollider;
class Camera;

// All active BoxColliders of the world. Finds the object under a touch, and boxes that overlap.
class Colliders : public ITouchSurface {
public:
    // Sets the camera that converts touches to world positions. Without a camera, touches don't hit anything.
    void SetCamera(Handle<Camera> camera) { m_camera = camera; }

    // Converts a position in the window to the world position that is visible there.
    Vector2 ToWorld(Vector2 pixels) const;

    // Returns the object that a touch at this position in the window hits, or null. If several boxes are there, the one
    // with the lowest z relative to its parent is hit. If several have this z, it is the one that became active last.
    // The drawing order doesn't matter.
    Object* HitTest(Vector2 position) override;

    // All other active boxes that overlap `box` and whose layer is in `layers`, in the order in which they became
    // active.
    std::vector<BoxCollider*> Overlapping(const BoxCollider& box, uint32_t layers) const;

private:
    friend class BoxCollider;
    Handle<Camera> m_camera;
    std::vector<BoxCollider*> m_boxes;
};

// A box that moves with its object. If it is rotated, its upright bounding box is used.
class BoxCollider : public Component {
public:
    explicit BoxCollider(Colliders& colliders) : m_colliders(colliders) {}

    Vector2 size{1, 1};
    Vector2 offset;
    // One bit, which Colliders::Overlapping looks for in its `layers`. The application defines its meaning.
    uint32_t layer = 1;

    Rect WorldBounds() const;
    // The point of the box that is nearest to `point`.
    Vector2 ClosestPoint(Vector2 point) const;

    RECORD(BoxCollider);

protected:
    void OnEnable() override { m_colliders.m_boxes.push_back(this); }
    void OnDisable() override { std::erase(m_colliders.m_boxes, this); }

private:
    Colliders& m_colliders;
};

}
