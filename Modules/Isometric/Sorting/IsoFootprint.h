#pragma once

#include <optional>
#include <vector>

#include "Engine/Math/Rect.h"
#include "Engine/Objects/Component.h"

namespace Velmora::Isometric::inline Sorting {

// The floor area and the height of a sortable object. If it has a height, other objects can stand on it: a stage, a
// bridge, a table.
class IsoFootprint : public Engine::Component {
public:
    // The corners of the floor area, in floor units and relative to the object.
    const std::vector<Engine::Vector2>& Points() const { return points; }
    size_t PointCount() const { return points.size(); }
    Engine::Vector2 GetPoint(size_t i) const { return points[i]; }
    void SetPoint(size_t i, Engine::Vector2 point);
    void SetPoints(std::vector<Engine::Vector2> newPoints);

    // In units of the world, before the object is scaled.
    float Height() const { return height; }
    void SetHeight(float value);

    // Nullopt if there are fewer than three points; the object then counts as a single point.
    std::optional<Engine::Rect> TryGetFloorAabb() const;

    // The object's rotation on the floor in radians.
    float FloorYaw() const;
    static Engine::Vector2 RotateFloor(Engine::Vector2 p, float cosine, float sine) {
        return {p.x * cosine + p.y * sine, p.y * cosine - p.x * sine};
    }
    static Engine::Vector2 InverseRotateFloor(Engine::Vector2 p, float cosine, float sine) {
        return {p.x * cosine - p.y * sine, p.y * cosine + p.x * sine};
    }

    void AfterLoad();

    RECORD(IsoFootprint);

protected:
    void OnEnable() override { NotifySorter(); }
    void OnDisable() override { NotifySorter(); }

private:
    void NotifySorter();

    // XML templates set these members by name.
    std::vector<Engine::Vector2> points{{0.5f, 0.5f}, {0.5f, -0.5f}, {-0.5f, -0.5f}, {-0.5f, 0.5f}};
    float height = 0;
};

}
