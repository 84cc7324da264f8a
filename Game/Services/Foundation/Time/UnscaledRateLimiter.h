#pragma once

#include <algorithm>

#include "Engine/Frame/Frame.h"

namespace Game::Services::Time {

class UnscaledRateLimiter {
public:
    UnscaledRateLimiter(const Engine::Frame& frame, double minIntervalSeconds)
        : m_frame(frame), m_minInterval(std::max(0.0, minIntervalSeconds)) {}

    bool TryConsume() {
        const double now = m_frame.Time(Engine::TimeKind::Unscaled);
        if (now < m_nextAllowedTime) return false;
        m_nextAllowedTime = now + m_minInterval;
        return true;
    }

private:
    const Engine::Frame& m_frame;
    const double m_minInterval;
    double m_nextAllowedTime = 0;
};

}
