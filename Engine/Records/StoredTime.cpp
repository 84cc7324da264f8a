#include "Engine/Records/StoredTime.h"

namespace Engine {

namespace {

constexpr int64_t KindShift = 62;
constexpr int64_t TicksEnd = int64_t{1} << KindShift;
constexpr int64_t LastTick = 3'155'378'975'999'999'999;
constexpr int64_t Day = Ticks(std::chrono::days(1)).count();

int64_t Store(int64_t ticks, StoredTime::Kind kind) {
    const auto bits = static_cast<uint64_t>(ticks) & (static_cast<uint64_t>(TicksEnd) - 1);
    return static_cast<int64_t>(bits | static_cast<uint64_t>(kind) << KindShift);
}

// A local time is stored as UTC. East of Greenwich, the first hours of the year 1 are still in the year 0 in UTC, so
// their ticks are negative.
int64_t TicksIn(int64_t stored, bool isLocal) {
    const int64_t ticks = stored & (TicksEnd - 1);
    if (isLocal && ticks > TicksEnd - Day) return ticks - TicksEnd;
    return ticks <= LastTick ? ticks : 0;
}

LocalTime LocalFromTicks(int64_t ticks) { return LocalTime(UtcFromTicks(ticks).time_since_epoch()); }
int64_t TicksOf(LocalTime time) { return Engine::TicksOf(UtcTime(time.time_since_epoch())); }

}

StoredTime::StoredTime(UtcTime time) : m_stored(Store(Engine::TicksOf(time), Kind::Utc)) {}

StoredTime::StoredTime(LocalTime time) : m_stored(Store(Engine::TicksOf(ToUtc(time)), Kind::Local)) {}

StoredTime StoredTime::Unspecified(LocalTime reading) { return StoredTime(Store(TicksOf(reading), Kind::Unspecified)); }

uint64_t StoredTime::Compact() const {
    return static_cast<uint64_t>(TimeKind() == Kind::Local ? Store(TicksOf(Local()), Kind::Local) : m_stored);
}

StoredTime StoredTime::FromCompact(uint64_t compact) {
    const auto stored = static_cast<int64_t>(compact);
    return stored < 0 ? StoredTime(LocalFromTicks(TicksIn(stored, false))) : StoredTime(stored);
}

StoredTime::Kind StoredTime::TimeKind() const {
    return m_stored < 0 ? Kind::Local : static_cast<Kind>(m_stored >> KindShift);
}

bool StoredTime::IsNever() const {
    return TimeKind() == Kind::Utc ? Utc() == UtcFromTicks(0) : Local() == LocalFromTicks(0);
}

UtcTime StoredTime::Utc() const { return UtcFromTicks(TicksIn(m_stored, TimeKind() == Kind::Local)); }

LocalTime StoredTime::Local() const {
    if (TimeKind() == Kind::Unspecified) return LocalTime(Utc().time_since_epoch());
    const LocalTime local = ToLocal(Utc());
    // West of Greenwich, the local time is still in the year 0 during the first hours of the year 1 in UTC. Times
    // before the year 1 can't be stored as a clock reading, so a day is added.
    return TicksOf(local) >= 0 ? local : local + std::chrono::days(1);
}

}
