/*
 * Computes how high each object stands by finding the platforms under it and adding their heights.
 * Measure has to run on a shape first, because the box tests read its `min` and `max`.
 * ResolveElevations builds one Elevations object, which sorts the platforms by left edge, picks
 * the near ones and leaves the exact geometry to StandsOn. Results are written straight into the
 * caller's `elevations`.
 */
#include "Modules/Isometric/Sorting/Stacks.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Velmora::Isometric::inline Sorting {

using Engine::Vector2;

namespace {

constexpr float Epsilon = 1e-4f;

bool HasOutline(const FloorShape& shape) { return shape.outline.size() > 2; }

constexpr float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

// Returns false for segments that only touch each other.
bool SegmentsCross(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2) {
    // Checks that p and q lie on opposite sides of the endless line through `from` and `to`. That
    // line reaches beyond the segment, so the check has to hold both ways round.
    const auto isBetween = [](Vector2 from, Vector2 to, Vector2 p, Vector2 q) {
        const float sideOfP = Cross(to - from, p - from), sideOfQ = Cross(to - from, q - from);
        return (sideOfP > 0 && sideOfQ < 0) || (sideOfP < 0 && sideOfQ > 0);
    };
    return isBetween(b1, b2, a1, a2) && isBetween(a1, a2, b1, b2);
}

// Stops at the first side for which `function` returns true. The outline must not be empty,
// because the closing side starts at its last point.
template <class Function>
bool AnySide(const FloorShape& shape, Function function) {
    Vector2 previous = shape.outline.back();
    for (const Vector2 point : shape.outline) {
        if (function(previous, point)) return true;
        previous = point;
    }
    return false;
}

bool BoxesMeet(const FloorShape& a, const FloorShape& b) {
    return (a.max.x >= b.min.x - Epsilon) & (a.min.x <= b.max.x + Epsilon) & (a.max.y >= b.min.y - Epsilon) &
           (a.min.y <= b.max.y + Epsilon);
}

class Elevations {
public:
    Elevations(std::span<const FloorShape> shapes, std::span<float> elevations, const std::function<void(size_t)>& onCircle)
        : m_shapes(shapes), m_elevations(elevations), m_onCircle(onCircle), m_states(shapes.size(), State::Unresolved) {
        for (size_t i = 0; i < shapes.size(); ++i) {
            if (!(shapes[i].height > 0)) continue;
            m_platforms.push_back({shapes[i].min.x, i});
            m_widest = std::max(m_widest, shapes[i].max.x - shapes[i].min.x);
        }
        std::ranges::sort(m_platforms, {}, &Platform::left);
    }

    // Resolves the platforms below first, by recursion, and stores the result so that each shape
    // is computed once. A box on a platform of height 2, which lies on one of height 3, gets 0 + 3
    // + 2 = 5.
    float Resolve(size_t i) {
        if (m_states[i] == State::Resolved) return m_elevations[i];
        // The recursion has come back to a shape that is still being computed. Counting it as 0
        // here ends the cycle; its own pending call stores the final value later.
        if (m_states[i] == State::Resolving) {
            m_onCircle(i);
            return 0;
        }
        m_states[i] = State::Resolving;
        float highest = 0;
        const FloorShape& shape = m_shapes[i];
        if (!shape.ignoresFloors) {
            // Check only the platforms that are near enough to overlap.
            const float left = shape.min.x - m_widest - 2 * Epsilon, right = shape.max.x + 2 * Epsilon;
            // A platform that reaches the shape begins at most `m_widest` to the left of it. For a
            // shape from x = 10 to 12 and a widest platform of 4, this visits left edges from
            // about 6 to 12.
            for (auto it = std::ranges::lower_bound(m_platforms, left, {}, &Platform::left);
                 it != m_platforms.end() && it->left <= right; ++it) {
                const FloorShape& platform = m_shapes[it->index];
                if (it->index == i || !LiesOn(shape, platform)) continue;
                const float top = Resolve(it->index) + platform.height;
                if (top > highest) highest = top;
            }
        }
        m_states[i] = State::Resolved;
        return m_elevations[i] = highest;
    }

private:
    enum class State : uint8_t { Unresolved, Resolving, Resolved };
    struct Platform {
        float left;
        size_t index;
    };

    static bool LiesOn(const FloorShape& shape, const FloorShape& platform) {
        if (!StandsOn(shape, platform)) return false;
        // If two platforms overlap, only the smaller one lies on the other. Equal ones don't lie on each other; the
        // tolerance allows for rounding errors in their areas.
        return !(shape.height > 0 && Area(shape) >= Area(platform) * 0.9999f && StandsOn(platform, shape));
    }

    std::span<const FloorShape> m_shapes;
    std::span<float> m_elevations;
    const std::function<void(size_t)>& m_onCircle;
    std::vector<State> m_states;
    std::vector<Platform> m_platforms;
    float m_widest = 0;
};

}

void FloorShape::Measure() {
    constexpr float Most = std::numeric_limits<float>::max();
    min = {Most, Most}, max = {-Most, -Most};
    const auto include = [this](Vector2 point) {
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    };
    for (const Vector2 point : outline) include(point);
    const Vector2 middle = (min + max) / 2;
    // Moves a side of a square from 0 to 10 to 0.005 and 9.995. Each further call shrinks the
    // outline again, while the box keeps the size from before shrinking.
    for (Vector2& point : outline) point = Lerp(point, middle, 0.001f);
    // Added last, so that a pivot outside the outline widens the box without shifting the middle
    // used above.
    include(pivot);
}

bool Contains(const FloorShape& shape, Vector2 point) {
    if (point.x < shape.min.x - Epsilon || point.x > shape.max.x + Epsilon || point.y < shape.min.y - Epsilon ||
        point.y > shape.max.y + Epsilon || !HasOutline(shape)) {
        return false;
    }
    // Counts the sides to the right of the point; an odd number means inside. For (1, 1) in a
    // square from 0 to 2, only the side at x = 2 counts. Horizontal sides fail the first
    // condition, which also prevents a division by zero.
    bool isInside = false;
    AnySide(shape, [&](Vector2 from, Vector2 to) {
        if ((point.y < to.y) != (point.y < from.y) &&
            point.x < to.x + (point.y - to.y) * (from.x - to.x) / (from.y - to.y)) {
            isInside = !isInside;
        }
        return false;
    });
    return isInside;
}

float Area(const FloorShape& shape) {
    if (!HasOutline(shape)) return 0;
    float twice = 0;
    AnySide(shape, [&](Vector2 from, Vector2 to) {
        twice += Cross(from, to);
        return false;
    });
    return std::abs(twice) / 2;
}

bool StandsOn(const FloorShape& shape, const FloorShape& platform) {
    if (!BoxesMeet(shape, platform)) return false;
    if (Contains(platform, shape.pivot)) return true;
    if (!HasOutline(shape) || !HasOutline(platform)) return false;
    const auto hasPointIn = [](const FloorShape& a, const FloorShape& b) {
        return std::ranges::any_of(a.outline, [&](Vector2 point) { return Contains(b, point); });
    };
    // Two bars that form a plus sign overlap although neither has a corner in the other, so the
    // sides are compared too.
    return hasPointIn(shape, platform) || hasPointIn(platform, shape) || AnySide(shape, [&](Vector2 a1, Vector2 a2) {
               return AnySide(platform, [&](Vector2 b1, Vector2 b2) { return SegmentsCross(a1, a2, b1, b2); });
           });
}

void ResolveElevations(std::span<const FloorShape> shapes, std::span<float> elevations,
                       const std::function<void(size_t)>& onCircle) {
    Elevations all(shapes, elevations, onCircle);
    for (size_t i = 0; i < shapes.size(); ++i) all.Resolve(i);
}

}
