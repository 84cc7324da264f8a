#pragma once

#include <cmath>

#include "Engine/Frame/Frame.h"

namespace Engine {

// True if animations with this rate are updated in this frame. They are all updated in the same frames, so that the
// frames between often show no change and cost almost nothing to draw.
inline bool IsStep(const Frame& frame, float stepsPerSecond) {
    if (stepsPerSecond <= 0) return true;
    const double now = frame.Time(TimeKind::Unscaled), last = now - frame.Delta(TimeKind::Unscaled);
    return std::floor(now * stepsPerSecond) != std::floor(last * stepsPerSecond);
}

}
