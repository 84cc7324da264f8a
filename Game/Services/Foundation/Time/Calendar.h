#pragma once

#include <chrono>
#include <optional>
#include <string_view>

#include "Engine/Records/StoredTime.h"

// Times as configuration and saves give them.
namespace Game::Services::Time {

// "MON", in letters of any size. Whole names and anything else give none.
std::optional<std::chrono::weekday> ParseWeekday(std::string_view text);

// A time of day: "09:30" or "9:30".
std::optional<std::chrono::minutes> ParseTimeOfDay(std::string_view text);

// The same, and an argument error for anything else: "Invalid weekday: XYZ".
std::chrono::weekday ParseWeekdayOrThrow(std::string_view text);

// A duration as it is written in general: "9:30", "1.09:30:15.5" with a day before it, or whole days alone.
std::optional<Engine::Ticks> TryParseTime(std::string_view text);

// A time of day in one of the two ways that schedules know: "hh\\:mm" for "09:30" or "h\\:mm" for "9:30". Anything else is an
// error.
std::chrono::minutes ParseTimeExactOrThrow(std::string_view text, std::string_view format);

// "2026-01-05 09:30" in local time, or "2026-01-05T09:30:00Z" with a time zone. A date alone means midnight. Fractions of a
// second are dropped.
std::optional<Engine::LocalTime> ParseDateTime(std::string_view text);

// When something ends that was saved together with the hours from UTC in force then: they count if the time itself does
// not say what it is.
Engine::UtcTime ToUtcInstant(Engine::StoredTime boundary, double savedOffsetHours);

// Seconds since 1970, as servers count. What lies outside the years 1 to 9999 throws std::out_of_range.
Engine::UtcTime FromUnixSeconds(int64_t seconds);
int64_t ToUnixSeconds(Engine::UtcTime time);
// A time that does not say what it is counts as one of the device's clock.
int64_t ToUnixSecondsFromUtc(Engine::StoredTime time);

}
