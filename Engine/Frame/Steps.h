#pragma once

#include <cmath>

#include "Engine/Frame/Frame.h"

namespace Engine {

// Whether what moves only so often in a second moves in this frame. Steps are counted for all alike, so that there are
// frames in which nothing slow is drawn anew. Without a rate every frame is one.
inline bool IsStep(const Frame& frame, float rate) {
    if (rate <= 0) return true;
    const double now = frame.Time(TimeKind::Unscaled), last = now - frame.Delta(TimeKind::Unscaled);
    return std::floor(now * rate) != std::floor(last * rate);
}

}
