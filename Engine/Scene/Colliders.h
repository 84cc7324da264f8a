#pragma once

#include <functional>
#include <vector>

#include "Engine/Input/TouchInput.h"
#include "Engine/Math/Rect.h"
#include "Engine/Objects/Object.h"

namespace Engine {

class BoxCollider;
class Camera;

// The boxes of the world that can be touched or run into.
class Colliders : public ITouchSurface {
public:
    // Touches reach the world through this camera; without one they don't.
    void SetCamera(Handle<Camera> camera) { m_camera = camera; }

    // The place in the world that is seen at a place of the window.
    Vector2 ToWorld(Vector2 pixels) const;

    // The box nearest to the viewer: the one with the least depth (z), and of those the youngest.
    Object* HitTest(Vector2 position) override;

    // Every other active box of one of `layers` that overlaps this one, the oldest first.
    std::vector<BoxCollider*> Overlapping(const BoxCollider& box, uint32_t layers) const;

private:
    friend class BoxCollider;
    Handle<Camera> m_camera;
    std::vector<BoxCollider*> m_boxes;
};

// A box that moves with its object. Turned ones count as the upright box around them.
class BoxCollider : public Component {
public:
    explicit BoxCollider(Colliders& colliders) : m_colliders(colliders) {}

    Vector2 size{1, 1};
    Vector2 offset;
    // One bit of a mask of the application's own.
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
