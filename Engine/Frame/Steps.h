#pragma once

#include <cmath>

#include "Engine/Frame/Frame.h"

namespace Engine {

// For animations that are not updated in every frame. Returns true `rate` times a second, or in every frame if `rate`
// is 0. All animations with the same rate are updated in the same frames. The frames between often show no change, and
// then cost almost nothing to draw.
inline bool IsStep(const Frame& frame, float rate) {
    if (rate <= 0) return true;
    const double now = frame.Time(TimeKind::Unscaled), last = now - frame.Delta(TimeKind::Unscaled);
    return std::floor(now * rate) != std::floor(last * rate);
}

}
