#include "Modules/Graphics/Mesh.h"

#include <cmath>

namespace Velmora::Graphics {

void Mesh::Clear() {
    points.clear();
    parts.clear();
    bounds = {};
}

void Mesh::RecalculateBounds() {
    if (points.empty()) {
        bounds = {};
        return;
    }
    Vector2 min = points[0].position.Flat(), max = min;
    for (const MeshPoint& point : points) {
        min = {std::min(min.x, point.position.x), std::min(min.y, point.position.y)};
        max = {std::max(max.x, point.position.x), std::max(max.y, point.position.y)};
    }
    bounds = Rect::Between(min, max);
}

Color EightBit(Color color) {
    const auto channel = [](float value) { return std::nearbyint(std::clamp(value, 0.0f, 1.0f) * 255) / 255; };
    return {channel(color.r), channel(color.g), channel(color.b), channel(color.a)};
}

}
