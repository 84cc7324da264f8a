#pragma once

#include "Engine/Math/Vector2.h"

#include <algorithm>

#include <string_view>

namespace Engine::Math {

struct Insets {
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;

    constexpr bool operator==(const Insets&) const = default;
};

// (x, y) is the lower left corner.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    constexpr bool operator==(const Rect&) const = default;

    static constexpr Rect Between(Vector2 min, Vector2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }

    static constexpr Rect Around(Vector2 position, Vector2 size, Vector2 pivot = {0.5f, 0.5f}) {
        return {position.x - size.x * pivot.x, position.y - size.y * pivot.y, size.x, size.y};
    }

    constexpr float Left() const { return x; }
    constexpr float Right() const { return x + width; }
    constexpr float Bottom() const { return y; }
    constexpr float Top() const { return y + height; }
    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr bool IsEmpty() const { return width <= 0 || height <= 0; }

    constexpr Vector2 At(Vector2 fraction) const { return {x + width * fraction.x, y + height * fraction.y}; }

    constexpr bool Contains(Vector2 point) const {
        return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
    }
    constexpr bool Overlaps(const Rect& other) const {
        return x < other.Right() && other.x < Right() && y < other.Top() && other.y < Top();
    }

    constexpr Rect Intersect(const Rect& other) const {
        const Vector2 min{std::max(x, other.x), std::max(y, other.y)};
        const Vector2 max{std::min(Right(), other.Right()), std::min(Top(), other.Top())};
        return {min.x, min.y, std::max(0.0f, max.x - min.x), std::max(0.0f, max.y - min.y)};
    }

    constexpr Rect Unite(const Rect& other) const {
        return Between({std::min(x, other.x), std::min(y, other.y)},
                       {std::max(Right(), other.Right()), std::max(Top(), other.Top())});
    }

    constexpr Rect Moved(Vector2 by) const { return {x + by.x, y + by.y, width, height}; }
    constexpr Rect Grown(float by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
    constexpr Rect Inside(const Insets& insets) const {
        return {x + insets.left, y + insets.bottom, width - insets.left - insets.right, height - insets.bottom - insets.top};
    }
};

// Reads insets from a template: "left bottom right top", or one number for all sides.
bool FromText(std::string_view text, Insets& value);

}

namespace Engine {
using Math::Insets;
using Math::Rect;
}
