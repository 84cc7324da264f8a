#include "Engine/Frame/Clock.h"

#include <ctime>

namespace Engine {

namespace {

double Read(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

std::chrono::seconds OffsetFromUtc(UtcTime time) {
    const auto seconds = static_cast<time_t>(std::chrono::floor<std::chrono::seconds>(time).time_since_epoch().count());
    tm local{};
    tzset();  // localtime_r alone would keep the time zone of its first call, even after a journey
    localtime_r(&seconds, &local);
    return std::chrono::seconds(local.tm_gmtoff);
}

}

LocalTime ToLocal(UtcTime time) { return LocalTime(time.time_since_epoch() + OffsetFromUtc(time)); }

UtcTime ToUtc(LocalTime time) {
    // The clocks may change near `time`, so its offset from UTC is that of a day earlier or of a day later. If both
    // fit, the smaller offset gives the later moment, so it is tried first.
    const UtcTime reading(time.time_since_epoch());
    const auto before = OffsetFromUtc(reading - std::chrono::days(1));
    const auto after = OffsetFromUtc(reading + std::chrono::days(1));
    for (const auto offset : {std::min(before, after), std::max(before, after)}) {
        if (OffsetFromUtc(reading - offset) == offset) return reading - offset;
    }
    return reading - before;
}

UtcTime SystemClock::UtcNow() const { return std::chrono::time_point_cast<Ticks>(std::chrono::system_clock::now()); }

double SystemClock::Seconds() const { return Read(CLOCK_MONOTONIC); }

double SystemClock::SecondsSinceBoot() const { return Read(CLOCK_BOOTTIME); }

void ManualClock::Advance(double seconds) {
    m_seconds += seconds;
    m_now += std::chrono::duration_cast<Ticks>(std::chrono::duration<double>(seconds));
}

}
