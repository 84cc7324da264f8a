#pragma once

#include <chrono>
#include <optional>
#include <string_view>

#include "Engine/Records/StoredTime.h"

namespace Game::Services::Time {

// Reads a weekday with three letters, such as "MON" or "mon".
std::optional<std::chrono::weekday> ParseWeekday(std::string_view text);

// Reads a time of day: "09:30" or "9:30".
std::optional<std::chrono::minutes> ParseTimeOfDay(std::string_view text);

std::chrono::weekday ParseWeekdayOrThrow(std::string_view text);

// Reads a duration: "9:30" (9 hours, 30 minutes), "1.09:30:15.5" (one day, 9 hours, 30 minutes, 15.5 seconds), or a
// number of days.
std::optional<Engine::Ticks> TryParseTime(std::string_view text);

// `format` is "hh\\:mm" for two-digit hours ("09:30") or "h\\:mm" for hours without a leading zero ("9:30", "10:30").
std::chrono::minutes ParseTimeExactOrThrow(std::string_view text, std::string_view format);

// Reads "2026-01-05 09:30" as local time. Converts a time with a time zone, such as "2026-01-05T09:30:00Z", to local
// time. A date alone means midnight. Fractions of a second are dropped.
std::optional<Engine::LocalTime> ParseDateTime(std::string_view text);

// Converts a saved time to UTC. `savedOffsetHours` is the offset from UTC that was saved with it. It is only used if
// the time is not marked as UTC or local.
Engine::UtcTime ToUtcInstant(Engine::StoredTime boundary, double savedOffsetHours);

// Throws std::out_of_range for times outside the years 1 to 9999.
Engine::UtcTime FromUnixSeconds(int64_t seconds);
int64_t ToUnixSeconds(Engine::UtcTime time);
// Despite the function's name, a time that is not marked as UTC is read as local time of the device.
int64_t ToUnixSecondsFromUtc(Engine::StoredTime time);

}
