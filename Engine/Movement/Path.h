#pragma once

#include "Engine/Movement/Numbers.h"

#include <vector>

namespace Engine::Movement {

// A smooth curve through given points. Movement along it has a constant speed, even if the distances between the points
// differ.
class Path {
public:
    explicit Path(std::vector<Numbers> points);

    // The position at a fraction of the path's length, from 0 to 1. Outside this range, the path continues in a straight
    // line, for eases that overshoot.
    Numbers At(double part) const;

private:
    Numbers OnStretch(std::size_t stretch, double part) const;
    Numbers Point(std::ptrdiff_t index) const;

    std::vector<Numbers> m_points;
    // Length of the path from its start to the end of each piece. There are PiecesPerStretch pieces between two
    // neighbouring points.
    std::vector<double> m_lengths;
};

}
