#pragma once

#include <compare>
#include <cstdint>

#include "Engine/Frame/Clock.h"

namespace Engine {

// A time in a saved record. Files contain it as one number: the ticks of 100 ns since the start of the year 1, and
// whether the time is UTC, local or unspecified. The rest of the game uses UtcTime and LocalTime and converts them only
// when it reads or writes a record.
class StoredTime {
public:
    enum class Kind : uint8_t { Unspecified, Utc, Local };

    // The value for "never", which is the start of the year 1. Invalid numbers are read as that time, too.
    constexpr StoredTime() = default;
    constexpr explicit StoredTime(int64_t stored) : m_stored(stored) {}
    StoredTime(UtcTime time);
    StoredTime(LocalTime time);

    // A clock reading: a date and time of day without a time zone.
    static StoredTime Unspecified(LocalTime reading);

    bool IsNever() const;
    Kind TimeKind() const;

    // If the time is unspecified, both functions return its clock reading.
    UtcTime Utc() const;
    LocalTime Local() const;

    constexpr int64_t Stored() const { return m_stored; }

    // The number in compact binary files. These store a local time as its clock reading, not as UTC.
    uint64_t Compact() const;
    static StoredTime FromCompact(uint64_t compact);

    bool operator==(const StoredTime&) const = default;

private:
    int64_t m_stored = 0;
};

constexpr Ticks YearOneTo1970{621'355'968'000'000'000};
constexpr int64_t TicksOf(UtcTime time) { return (time.time_since_epoch() + YearOneTo1970).count(); }
constexpr UtcTime UtcFromTicks(int64_t ticks) { return UtcTime(Ticks(ticks) - YearOneTo1970); }

}
