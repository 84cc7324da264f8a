#pragma once

#include <string_view>
#include <vector>

#include "Engine/Math/Vector2.h"

namespace Velmora::Graphics::inline SpriteShape {

using Engine::Vector2;

struct SplinePoint {
    Vector2 position;
    // From the point to the handles of the curves before and after it. Where both ends have none, the line is straight.
    Vector2 leftTangent;
    Vector2 rightTangent;
    // How many times as high as its picture the edge is here.
    float height = 1;
};

// A line through points, which ends where it began unless it is open. Templates write the points, each with its handles if it
// has any: the one after it, and the one before, which lies opposite unless it is said: "open 0 0, 3 1 1 0, 6 0 1 2 -1 2".
struct Spline {
    std::vector<SplinePoint> points;
    bool isOpen = false;
};

bool FromText(std::string_view text, Spline& spline);

// A point of the line when it is followed in short straight steps.
struct LinePoint {
    Vector2 position;
    // Upwards from a line that goes right, and as long as it takes to keep the width of an edge around a bend.
    Vector2 outwards;
    float height = 1;
    // How far it is from the beginning.
    float distance = 0;
    // The point of the spline that lies here, if it is one.
    const SplinePoint* knot = nullptr;
};

// A step to the left of a way, of length 1.
Vector2 LeftOf(Vector2 from, Vector2 to);

// The whole line, for as long as the spline stays as it is. A closed one runs clockwise, whichever way it was drawn, so that
// `outwards` leads out of it; its last point is its first.
std::vector<LinePoint> Follow(const Spline& spline);

std::vector<Vector2> OutlineOf(const std::vector<LinePoint>& line);

// The area inside, cut into few parts without bays, all clockwise. The line may run either way, but must not cross itself.
std::vector<std::vector<Vector2>> ConvexParts(const std::vector<Vector2>& outline);

// The part of a convex area where `along` times its points is at least `least`.
std::vector<Vector2> CutOff(const std::vector<Vector2>& area, Vector2 along, float least);

}
