#pragma once

#include <cmath>

#include "Engine/Frame/Frame.h"

namespace Engine {

// Whether something that is updated only `rate` times per second must be updated in this frame. Everything with the same
// rate is updated in the same frames, so there may be nothing to draw in the other frames. A rate of 0 means every frame.
inline bool IsStep(const Frame& frame, float rate) {
    if (rate <= 0) return true;
    const double now = frame.Time(TimeKind::Unscaled), last = now - frame.Delta(TimeKind::Unscaled);
    return std::floor(now * rate) != std::floor(last * rate);
}

}
