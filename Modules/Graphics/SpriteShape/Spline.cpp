/*
 * Turns a spline into a line of straight steps, and cuts the area inside an outline into convex
 * parts. Follow divides the curves, makes a closed line run clockwise and only then measures
 * distances and outward directions, since both depend on the order of the points. ConvexParts
 * splits the outline into triangles and merges neighbours while the result stays convex.
 * TwiceTheArea, Triangulate and Join rely on Turn being positive for clockwise triangles.
 */
#include "Modules/Graphics/SpriteShape/Spline.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <ranges>

#include "Engine/Movement/Words.h"

namespace Velmora::Graphics::inline SpriteShape {

Vector2 LeftOf(Vector2 from, Vector2 to) {
    const Vector2 way = (to - from).Normalized();
    return {-way.y, way.x};
}

namespace {

// Twice the area of a triangle. Positive if it runs clockwise.
float Turn(Vector2 a, Vector2 b, Vector2 c) { return (b.y - a.y) * (c.x - a.x) - (b.x - a.x) * (c.y - a.y); }

// Adds signed triangles around the first point, so inward bends subtract what was counted too
// much. The repeated last point of a closed line adds 0.
float TwiceTheArea(const std::vector<Vector2>& outline) {
    float area = 0;
    for (size_t i = 2; i < outline.size(); ++i) area += Turn(outline[0], outline[i - 1], outline[i]);
    return area;
}

// A cubic Bézier curve. The tangents are relative, so they are added to their points first.
Vector2 OnCurve(const SplinePoint& from, const SplinePoint& to, float t) {
    const Vector2 a = from.position, b = a + from.rightTangent, d = to.position, c = d + to.leftTangent;
    const float s = 1 - t;
    return a * (s * s * s) + b * (3 * s * s * t) + c * (3 * s * t * t) + d * (t * t * t);
}

std::vector<LinePoint> FollowAsDrawn(const Spline& spline) {
    std::vector<LinePoint> line;
    const size_t count = spline.points.size();
    for (size_t i = 0; i < (spline.isOpen ? count - 1 : count); ++i) {
        const SplinePoint &from = spline.points[i], &to = spline.points[(i + 1) % count];
        // Without tangents the curve is straight, and one step is enough. Each curve leaves out
        // its end, which the next one adds as its start. A closed square without tangents
        // therefore has 4 points and the final one added below.
        const int steps = from.rightTangent == Vector2() && to.leftTangent == Vector2() ? 1 : 16;
        for (int step = 0; step < steps; ++step) {
            const float t = static_cast<float>(step) / static_cast<float>(steps);
            line.push_back({.position = OnCurve(from, to, t),
                            .height = std::lerp(from.height, to.height, t),
                            .knot = step == 0 ? &from : nullptr});
        }
    }
    const SplinePoint& last = spline.isOpen ? spline.points.back() : spline.points.front();
    line.push_back({.position = last.position, .height = last.height, .knot = &last});
    return line;
}

}

bool FromText(std::string_view text, Spline& spline) {
    // Reads into a separate object, so that `spline` stays unchanged if the text is wrong.
    Spline read;
    if (text.starts_with("open ")) {
        read.isOpen = true;
        text.remove_prefix(5);
    }
    while (!text.empty()) {
        std::string_view words = Engine::Movement::TakeUntil(text, ',');
        SplinePoint point;
        const auto take = [&](Vector2& value) {
            return Engine::Movement::SetFromWord(words, value.x) && Engine::Movement::SetFromWord(words, value.y);
        };
        if (!take(point.position) || (!words.empty() && !take(point.rightTangent))) return false;
        // "3 1 1 0" gives the right tangent (1, 0) and the left tangent (-1, 0), unless two more
        // numbers replace the latter.
        point.leftTangent = -point.rightTangent;
        if (!words.empty() && !take(point.leftTangent)) return false;
        read.points.push_back(point);
    }
    spline = std::move(read);
    return true;
}

std::vector<Vector2> OutlineOf(const std::vector<LinePoint>& line) {
    std::vector<Vector2> outline;
    for (const LinePoint& point : line) outline.push_back(point.position);
    return outline;
}

std::vector<LinePoint> Follow(const Spline& spline) {
    // FollowAsDrawn needs this check, because it computes count - 1 and reads the first or last
    // point.
    if (spline.points.size() < 2) return {};
    std::vector<LinePoint> line = FollowAsDrawn(spline);
    const auto isSomewhere = [](const LinePoint& point) {
        return std::isfinite(point.position.x) && std::isfinite(point.position.y) && std::isfinite(point.height);
    };
    // A spline with too many points for a mesh, or with numbers that are not finite, is a mistake. It is not drawn.
    if (line.size() > 0xFFFF || !std::ranges::all_of(line, isSomewhere)) return {};
    // An open line keeps its direction, because that decides which side is left.
    if (!spline.isOpen && TwiceTheArea(OutlineOf(line)) < 0) std::ranges::reverse(line);
    const size_t last = line.size() - 1;
    for (size_t i = 0; i <= last; ++i) {
        if (i > 0) line[i].distance = line[i - 1].distance + Engine::Math::Distance(line[i - 1].position, line[i].position);
        // The first and last point of a closed line are the same place. Both get the neighbours
        // last - 1 and 1, so their `outwards` is equal and the line closes without a gap.
        const size_t before = i > 0           ? i - 1
                              : spline.isOpen ? 0
                                              : last - 1,
                     after = i < last        ? i + 1
                             : spline.isOpen ? last
                                             : 1;
        const Vector2 in = LeftOf(line[before].position, line[i].position),
                      out = LeftOf(line[i].position, line[after].position);
        const Vector2 middle = (in + out).Normalized();
        // Limits the length of `outwards`, which would be extreme in a sharp bend.
        constexpr float longest = 1.6f;
        // Dividing by the cosine of half the turn keeps the width: a right angle gives 1 / 0.71 =
        // 1.41. At the start of an open line, `in` has no direction, so `out` is used.
        line[i].outwards = middle / std::max(1 / longest, Engine::Math::Dot(middle, in == Vector2() ? out : in));
    }
    return line;
}

namespace {

using Triangle = std::array<Vector2, 3>;

// Ear clipping: repeatedly cuts off a corner that contains no other point.
std::vector<Triangle> Triangulate(std::vector<Vector2> rest) {
    if (TwiceTheArea(rest) < 0) std::ranges::reverse(rest);
    const auto isEar = [&](const Triangle& corner) {
        const auto& [a, b, c] = corner;
        if (Turn(a, b, c) <= 0) return false;
        return std::ranges::none_of(rest, [&](Vector2 p) {
            // Compares positions, so a repeated point does not block its own corner. Another point
            // on the border does.
            return p != a && p != b && p != c && Turn(a, b, p) >= 0 && Turn(b, c, p) >= 0 && Turn(c, a, p) >= 0;
        });
    };
    std::vector<Triangle> triangles;
    // `missed` counts the corners in a row that could not be cut off. After a full round without
    // success the loop ends with the triangles found so far, instead of running forever.
    for (size_t i = 0, missed = 0; rest.size() > 2 && missed < rest.size(); ++i) {
        const size_t at = i % rest.size();
        const Triangle corner{rest[(at + rest.size() - 1) % rest.size()], rest[at], rest[(at + 1) % rest.size()]};
        const bool isFlat = Turn(corner[0], corner[1], corner[2]) == 0;
        if (!isFlat && !isEar(corner)) {
            ++missed;
            continue;
        }
        // A flat corner, such as a repeated point, is removed without a triangle.
        if (!isFlat) triangles.push_back(corner);
        rest.erase(rest.begin() + static_cast<std::ptrdiff_t>(at));
        missed = 0;
    }
    return triangles;
}

// Adds the triangle to the part if they share a side and the result is convex. Otherwise returns false.
bool Join(std::vector<Vector2>& part, const Triangle& triangle) {
    for (size_t i = 0; i < part.size(); ++i) {
        const auto corner = [&](size_t steps) { return part[(i + steps) % part.size()]; };
        const Vector2 from = corner(1), to = corner(2);
        for (size_t k = 0; k < 3; ++k) {
            // Both shapes run clockwise, so they pass the shared side in opposite directions.
            // Exact comparison works because all points are copies from the outline.
            if (triangle[k] != to || triangle[(k + 1) % 3] != from) continue;
            const Vector2 added = triangle[(k + 2) % 3];
            // Only the two corners at the shared side change. They may become straight, but must
            // not bend inwards.
            if (Turn(corner(0), from, added) < 0 || Turn(added, to, corner(3)) < 0) return false;
            part.insert(part.begin() + static_cast<std::ptrdiff_t>((i + 1) % part.size() + 1), added);
            return true;
        }
    }
    return false;
}

}

std::vector<std::vector<Vector2>> ConvexParts(const std::vector<Vector2>& outline) {
    std::vector<std::vector<Vector2>> parts;
    // In reverse order, each triangle borders on one that already belongs to a part. It can often join this part.
    for (const Triangle& triangle : std::views::reverse(Triangulate(outline))) {
        // none_of stops at the first part that takes the triangle, so it never ends up in two
        // parts.
        const auto join = [&](std::vector<Vector2>& part) { return Join(part, triangle); };
        if (std::ranges::none_of(parts, join)) parts.emplace_back(triangle.begin(), triangle.end());
    }
    return parts;
}

std::vector<Vector2> CutOff(const std::vector<Vector2>& area, Vector2 along, float least) {
    std::vector<Vector2> kept;
    for (size_t i = 0; i < area.size(); ++i) {
        const Vector2 here = area[i], next = area[(i + 1) % area.size()];
        const float inside = Engine::Math::Dot(here, along) - least, nextInside = Engine::Math::Dot(next, along) - least;
        if (inside >= 0) kept.push_back(here);
        // This side crosses the limit. From x = 1 to x = 4 with `least` = 2, the values are -1 and
        // 2, so the cut is at -1 / -3 = 1/3, where x = 2. The divisor is not 0, because just one
        // of the values is negative.
        if ((inside >= 0) != (nextInside >= 0))
            kept.push_back(Engine::Math::Lerp(here, next, inside / (inside - nextInside)));
    }
    return kept;
}

}
