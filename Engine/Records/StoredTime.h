#pragma once

#include <compare>
#include <cstdint>

#include "Engine/Frame/Clock.h"

namespace Engine {

// A time in a saved record. In files it is one number: ticks since the start of the year 1, and whether they are UTC, were
// given as local time, or say neither. The rest of the game knows only UtcTime and LocalTime; they become this where a
// record keeps them, and are taken from it there.
class StoredTime {
public:
    enum class Kind : uint8_t { Unspecified, Utc, Local };

    // Never: the start of the year 1. It is also what a number reads as that is no time.
    constexpr StoredTime() = default;
    constexpr explicit StoredTime(int64_t stored) : m_stored(stored) {}
    StoredTime(UtcTime time);
    StoredTime(LocalTime time);

    // What a clock shows, wherever it hangs: it reads the same in every time zone.
    static StoredTime Unspecified(LocalTime reading);

    bool IsNever() const;
    Kind TimeKind() const;

    // A time that does not say whether it is UTC gives its reading of the clock either way.
    UtcTime Utc() const;
    LocalTime Local() const;

    constexpr int64_t Stored() const { return m_stored; }

    // The number in compact binary files, where a local time is kept as the clock showed it.
    uint64_t Compact() const;
    static StoredTime FromCompact(uint64_t compact);

    bool operator==(const StoredTime&) const = default;

private:
    int64_t m_stored = 0;
};

// Times that a record keeps as plain ticks since the start of the year 1.
constexpr Ticks YearOneTo1970{621'355'968'000'000'000};
constexpr int64_t TicksOf(UtcTime time) { return (time.time_since_epoch() + YearOneTo1970).count(); }
constexpr UtcTime UtcFromTicks(int64_t ticks) { return UtcTime(Ticks(ticks) - YearOneTo1970); }

}
