#pragma once

#include <chrono>
#include <cstdint>

namespace Engine {

// A hundred nanoseconds: the finest step of every stored time.
using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;

// An instant, the same everywhere; and what a clock on the wall shows at the player's place. They are two types so that
// nobody takes one for the other.
using UtcTime = std::chrono::sys_time<Ticks>;
using LocalTime = std::chrono::local_time<Ticks>;

// From one to the other, by the device's time zone. A wall time that comes twice, when the clocks are set back, is the
// second of the two; one that is skipped counts as if the clocks had not been set forward yet.
LocalTime ToLocal(UtcTime time);
UtcTime ToUtc(LocalTime time);

// Where the application reads the time of day and the time that has passed.
class Clock {
public:
    virtual ~Clock() = default;

    virtual UtcTime UtcNow() const = 0;
    // Seconds since some fixed moment; never runs backwards, and stands still while the device sleeps.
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

// A clock that moves only when it is told to: a day of the game passes in a test within a second.
class ManualClock : public Clock {
public:
    UtcTime UtcNow() const override { return m_now; }
    double Seconds() const override { return m_seconds; }
    double SecondsSinceBoot() const override { return m_seconds + m_bootOffset; }

    void Advance(double seconds);
    void SetUtcNow(UtcTime now) { m_now = now; }
    // As if the device had been started `seconds` ago.
    void SetSecondsSinceBoot(double seconds) { m_bootOffset = seconds - m_seconds; }

private:
    UtcTime m_now = UtcTime(std::chrono::sys_days(std::chrono::January / 5 / 2026));
    double m_seconds = 0;
    double m_bootOffset = 1000;
};

}
