#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

namespace Velmora::Isometric {

inline bool IsApproximately(float a, float b) {
    return std::abs(a - b) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

}
