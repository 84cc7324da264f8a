#pragma once

#include <functional>
#include <vector>

#include "Engine/Input/TouchInput.h"
#include "Engine/Math/Rect.h"
#include "Engine/Objects/Object.h"

namespace Engine {

class BoxCollider;
class Camera;

class Colliders : public ITouchSurface {
public:
    // Without a camera, touches don't hit anything.
    void SetCamera(Handle<Camera> camera) { m_camera = camera; }

    Vector2 ToWorld(Vector2 pixels) const;

    // Returns the object that a touch at this position in the window hits, or null. If several boxes are there, the one
    // with the lowest z relative to its parent is hit. Among boxes with the same z, the one that became active last is
    // hit. The drawing order doesn't matter.
    Object* HitTest(Vector2 position) override;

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
    // A single bit. `Colliders::Overlapping` only finds boxes whose bit is set in the argument `layers`.
    uint32_t layer = 1;

    Rect WorldBounds() const;
    Vector2 ClosestPoint(Vector2 point) const;

    RECORD(BoxCollider);

protected:
    void OnEnable() override { m_colliders.m_boxes.push_back(this); }
    void OnDisable() override { std::erase(m_colliders.m_boxes, this); }

private:
    Colliders& m_colliders;
};

}
