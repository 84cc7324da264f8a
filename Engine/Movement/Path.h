#pragma once

#include "Engine/Movement/Numbers.h"

#include <vector>

namespace Engine::Movement {

// A smooth line through given points, run along at an even speed however far they lie apart.
class Path {
public:
    explicit Path(std::vector<Numbers> points);

    // The place after a part of the whole length, from 0 to 1; outside of it the ends are prolonged straight on, for
    // eases that go beyond their end.
    Numbers At(double part) const;

private:
    Numbers OnStretch(std::size_t stretch, double part) const;
    Numbers Point(std::ptrdiff_t index) const;

    std::vector<Numbers> m_points;
    std::vector<double> m_lengths;  // from the start to the end of each piece; every stretch has PiecesPerStretch
};

}
