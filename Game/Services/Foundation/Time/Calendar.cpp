#include "Game/Services/Foundation/Time/Calendar.h"

#include <algorithm>
#include <ctime>
#include <regex>
#include <stdexcept>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Time {

using std::chrono::floor;
using std::chrono::seconds;

std::optional<std::chrono::weekday> ParseWeekday(std::string_view text) {
    static constexpr std::string_view Days[] = {"SUN", "MON", "TUE", "WED", "THU", "FRI", "SAT"};
    const auto day =
        std::ranges::find_if(Days, [text](std::string_view name) { return Texts::EqualIgnoringCase(name, text); });
    if (day == std::end(Days)) return std::nullopt;
    return std::chrono::weekday(static_cast<unsigned>(day - Days));
}

std::chrono::weekday ParseWeekdayOrThrow(std::string_view text) {
    if (const auto day = ParseWeekday(text)) return *day;
    throw std::invalid_argument("Invalid weekday: " + std::string(text));
}

std::optional<Engine::Ticks> TryParseTime(std::string_view text) {
    static const std::regex Pattern(
        R"(\s*(-?)(?:(\d{1,8})|(?:(\d{1,8})\.)?(\d{1,2}):(\d{1,2})(?::(\d{1,2})(?:\.(\d{1,7}))?)?)\s*)");
    std::match_results<std::string_view::const_iterator> parts;
    if (!std::regex_match(text.begin(), text.end(), parts, Pattern)) return std::nullopt;
    const auto number = [&](size_t part) { return parts[part].matched ? std::stoll(parts[part].str()) : 0; };
    if (number(4) > 23 || number(5) > 59 || number(6) > 59) return std::nullopt;
    std::string fraction = parts[7].str();
    fraction.resize(7, '0');
    const Engine::Ticks time = std::chrono::days(number(2) + number(3)) + std::chrono::hours(number(4)) +
                               std::chrono::minutes(number(5)) + seconds(number(6)) + Engine::Ticks(std::stoll(fraction));
    return parts[1].length() > 0 ? -time : time;
}

std::chrono::minutes ParseTimeExactOrThrow(std::string_view text, std::string_view format) {
    const size_t hourDigits = format == "hh\\:mm" ? 2 : 1;
    const auto time = ParseTimeOfDay(text);
    if (time && text.find(':') == hourDigits) return *time;
    // The format "h" also accepts hours with two digits, but no leading zero.
    if (time && hourDigits == 1 && text.front() != '0') return *time;
    throw std::invalid_argument("'" + std::string(text) + "' is not a time of the form " + std::string(format));
}

std::optional<std::chrono::minutes> ParseTimeOfDay(std::string_view text) {
    const auto number = [](std::string_view digits, int end) -> std::optional<int> {
        int value = 0;
        for (const char digit : digits) {
            if (digit < '0' || digit > '9') return std::nullopt;
            value = value * 10 + (digit - '0');
        }
        return value < end ? std::optional(value) : std::nullopt;
    };
    const size_t colon = text.find(':');
    if ((colon != 1 && colon != 2) || text.size() != colon + 3) return std::nullopt;
    const auto hours = number(text.substr(0, colon), 24);
    const auto minutes = number(text.substr(colon + 1), 60);
    if (!hours || !minutes) return std::nullopt;
    return std::chrono::hours(*hours) + std::chrono::minutes(*minutes);
}

std::optional<Engine::LocalTime> ParseDateTime(std::string_view text) {
    static const std::regex Fraction(R"((:\d\d:\d\d)\.\d+)");
    const std::string copy = std::regex_replace(std::string(text), Fraction, "$1");
    tm reading{};
    const char* zone = nullptr;
    for (const char* format : {"%Y-%m-%d %H:%M:%S", "%Y-%m-%dT%H:%M:%S", "%Y-%m-%d %H:%M", "%Y-%m-%dT%H:%M", "%Y-%m-%d"}) {
        if ((zone = strptime(copy.c_str(), format, &reading))) break;
    }
    if (!zone) return std::nullopt;
    const seconds sinceEpoch(timegm(&reading));
    if (*zone == 0) return Engine::LocalTime(sinceEpoch);
    tm offset{};
    const char* end = strptime(zone, "%z", &offset);
    if (!end || *end != 0) return std::nullopt;
    return Engine::ToLocal(Engine::UtcTime(sinceEpoch - seconds(offset.tm_gmtoff)));
}

Engine::UtcTime ToUtcInstant(Engine::StoredTime boundary, double savedOffsetHours) {
    if (boundary.TimeKind() != Engine::StoredTime::Kind::Unspecified) return boundary.Utc();
    using Hours = std::chrono::duration<double, std::ratio<3600>>;
    return boundary.Utc() - std::chrono::duration_cast<Engine::Ticks>(Hours(savedOffsetHours));
}

Engine::UtcTime FromUnixSeconds(int64_t time) {
    static constexpr int64_t YearOne = -62'135'596'800;
    static constexpr int64_t YearTenThousand = 253'402'300'800;
    if (time < YearOne || time >= YearTenThousand) {
        throw std::out_of_range(std::to_string(time) + " seconds since 1970 are outside the years 1 to 9999");
    }
    return Engine::UtcTime(seconds(time));
}

int64_t ToUnixSecondsFromUtc(Engine::StoredTime time) {
    if (time.TimeKind() == Engine::StoredTime::Kind::Unspecified) return ToUnixSeconds(Engine::ToUtc(time.Local()));
    return ToUnixSeconds(time.Utc());
}

int64_t ToUnixSeconds(Engine::UtcTime time) { return floor<seconds>(time.time_since_epoch()).count(); }

}
