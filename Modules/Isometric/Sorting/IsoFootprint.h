#pragma once

#include <optional>
#include <vector>

#include "Engine/Math/Rect.h"
#include "Engine/Objects/Component.h"

namespace Velmora::Isometric::inline Sorting {

// The ground that a sortable object takes, and how high it is. On one with a height others stand: a stage, a bridge, a table.
class IsoFootprint : public Engine::Component {
public:
    // In floor units around the object's place.
    const std::vector<Engine::Vector2>& Points() const { return points; }
    size_t PointCount() const { return points.size(); }
    Engine::Vector2 GetPoint(size_t i) const { return points[i]; }
    void SetPoint(size_t i, Engine::Vector2 point);
    void SetPoints(std::vector<Engine::Vector2> newPoints);

    // In units of the world, never negative. Without a height it is flat ground.
    float Height() const { return height; }
    void SetHeight(float value);

    // Around the points. None if there are fewer than three: then the object is a mere point.
    std::optional<Engine::Rect> TryGetFloorAabb() const;

    // How the object is turned on the floor, in radians, and points turned like that and back.
    float FloorYaw() const;
    static Engine::Vector2 RotateFloor(Engine::Vector2 p, float cosine, float sine) {
        return {p.x * cosine + p.y * sine, p.y * cosine - p.x * sine};
    }
    static Engine::Vector2 InverseRotateFloor(Engine::Vector2 p, float cosine, float sine) {
        return {p.x * cosine - p.y * sine, p.y * cosine + p.x * sine};
    }

    // A clip or a template may have changed it.
    void AfterLoad();

    RECORD(IsoFootprint);

protected:
    void OnEnable() override { NotifySorter(); }
    void OnDisable() override { NotifySorter(); }

private:
    void NotifySorter();

    // These names stand in templates.
    std::vector<Engine::Vector2> points{{0.5f, 0.5f}, {0.5f, -0.5f}, {-0.5f, -0.5f}, {-0.5f, 0.5f}};
    float height = 0;
};

}
