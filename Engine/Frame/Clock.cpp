#include "Engine/Frame/Clock.h"

#include <ctime>

namespace Engine {

namespace {

double Read(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

}

UtcTime SystemClock::UtcNow() const {
    return std::chrono::time_point_cast<Ticks>(std::chrono::system_clock::now());
}

double SystemClock::Seconds() const { return Read(CLOCK_MONOTONIC); }

double SystemClock::SecondsSinceBoot() const { return Read(CLOCK_BOOTTIME); }

void ManualClock::Advance(double seconds) {
    m_seconds += seconds;
    m_now += std::chrono::duration_cast<Ticks>(std::chrono::duration<double>(seconds));
}

}
