#pragma once

#include <cmath>

#include "Engine/Frame/Frame.h"

namespace Engine {

// Returns true in the frames in which something with `rate` updates per second must be updated. With a rate of 0, these
// are all frames. Everything with the same rate is updated in the same frames. The frames between are then often
// unchanged, and cost almost nothing to draw.
inline bool IsStep(const Frame& frame, float rate) {
    if (rate <= 0) return true;
    const double now = frame.Time(TimeKind::Unscaled), last = now - frame.Delta(TimeKind::Unscaled);
    return std::floor(now * rate) != std::floor(last * rate);
}

}
