#pragma once

#include <string_view>
#include <vector>

#include "Engine/Math/Vector2.h"

namespace Velmora::Graphics::inline SpriteShape {

using Engine::Vector2;

struct SplinePoint {
    Vector2 position;
    // Handles of the curves before and after the point, relative to it.
    Vector2 leftTangent;
    Vector2 rightTangent;
    // Scales the height of the edge's sprite at this point.
    float height = 1;
};

// Templates write each point as "x y", followed by its `rightTangent` and `leftTangent` if it has any:
// "open 0 0, 3 1 1 0, 6 0 1 2 -1 2". If `leftTangent` is missing, it is the opposite of `rightTangent`.
struct Spline {
    std::vector<SplinePoint> points;
    bool isOpen = false;
};

bool FromText(std::string_view text, Spline& spline);

// A point of the line after its curves were divided into short straight steps.
struct LinePoint {
    Vector2 position;
    // Direction to the left of the line. On a closed line, left is outside. The vector is longer than 1 in bends, so
    // that an edge keeps its width there.
    Vector2 outwards;
    float height = 1;
    // Length of the line from its beginning to this point.
    float distance = 0;
    // The point of the spline at this position, or null.
    const SplinePoint* knot = nullptr;
};

// A vector of length 1 that points to the left of the line from `from` to `to`.
Vector2 LeftOf(Vector2 from, Vector2 to);

// Divides the whole line into steps. The result refers to the spline's points, so the spline must not change while the
// result is in use. A closed line always runs clockwise, so that `outwards` points out of the area, and its last point
// equals its first. The result is empty if the spline cannot be drawn.
std::vector<LinePoint> Follow(const Spline& spline);

std::vector<Vector2> OutlineOf(const std::vector<LinePoint>& line);

// Divides the area inside the outline into a few convex parts, all clockwise. The outline may run either way, but must
// not cross itself.
std::vector<std::vector<Vector2>> ConvexParts(const std::vector<Vector2>& outline);

// Returns the part of a convex area where the dot product of each point and `along` is at least `least`.
std::vector<Vector2> CutOff(const std::vector<Vector2>& area, Vector2 along, float least);

}
