#pragma once

#include <chrono>
#include <cstdint>

namespace Engine {

// 100 nanoseconds: the resolution of all stored times.
using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;

using UtcTime = std::chrono::sys_time<Ticks>;
using LocalTime = std::chrono::local_time<Ticks>;

LocalTime ToLocal(UtcTime time);
// When clocks are set back, some local times occur twice: ToUtc returns the later moment. When clocks are set forward,
// some local times are skipped: ToUtc then uses the offset before the change.
UtcTime ToUtc(LocalTime time);

class Clock {
public:
    virtual ~Clock() = default;

    virtual UtcTime UtcNow() const = 0;
    // Seconds since an arbitrary moment. Never decreases, and stops while the device sleeps.
    virtual double Seconds() const = 0;
    // Seconds since the device was started, sleep included.
    virtual double SecondsSinceBoot() const = 0;
};

class SystemClock : public Clock {
public:
    UtcTime UtcNow() const override;
    double Seconds() const override;
    double SecondsSinceBoot() const override;
};

class ManualClock : public Clock {
public:
    UtcTime UtcNow() const override { return m_now; }
    double Seconds() const override { return m_seconds; }
    double SecondsSinceBoot() const override { return m_seconds + m_bootOffset; }

    void Advance(double seconds);
    void SetUtcNow(UtcTime now) { m_now = now; }
    void SetSecondsSinceBoot(double seconds) { m_bootOffset = seconds - m_seconds; }

private:
    UtcTime m_now = UtcTime(std::chrono::sys_days(std::chrono::January / 5 / 2026));
    double m_seconds = 0;
    double m_bootOffset = 1000;
};

}
