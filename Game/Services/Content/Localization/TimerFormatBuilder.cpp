#include "Game/Services/Content/Localization/TimerFormatBuilder.h"

#include <cmath>
#include <limits>

#include "Engine/Text/Texts.h"

namespace Game::Services::Localization {

static constexpr int64_t SecondsInDay = 86400;
static constexpr int64_t SecondsInHour = 3600;
static constexpr int64_t SecondsInMinute = 60;
static constexpr int64_t HoursInDay = 24;
static constexpr int64_t MinutesInHour = 60;

bool TimerFormatStrings::IsReady() const {
    for (const std::string* text : {&daysHours, &hoursMinutes, &minutesSeconds, &days, &hours, &minutes, &seconds}) {
        if (text->empty()) return false;
    }
    return true;
}

namespace TimerFormatBuilder {

static int64_t ToWhole(float rounded) {
    if (!std::isfinite(rounded) || rounded < 0) return 0;
    return static_cast<int64_t>(std::min<double>(rounded, std::numeric_limits<int32_t>::max()));
}

static std::string Write(const std::string& format, int64_t first, int64_t second) {
    return Engine::FillIn(format, {std::to_string(first), std::to_string(second)});
}

static std::string Write(const TimerFormatStrings& formats, int64_t total, bool showsOnlyBigPartAtZeroSmall) {
    const auto write = [&](const std::string& both, const std::string& large, int64_t first, int64_t second) {
        return Write(showsOnlyBigPartAtZeroSmall && second == 0 ? large : both, first, second);
    };
    const int64_t hours = total / SecondsInHour, minutes = total / SecondsInMinute;
    if (total >= SecondsInDay) return write(formats.daysHours, formats.days, total / SecondsInDay, hours % HoursInDay);
    if (total >= SecondsInHour) return write(formats.hoursMinutes, formats.hours, hours, minutes % MinutesInHour);
    return write(formats.minutesSeconds, formats.minutes, minutes, total % SecondsInMinute);
}

std::string FormatTime(const TimerFormatStrings& formats, float seconds, bool showOnlyBigPartAtZeroSmall) {
    if (!formats.IsReady()) return "";
    return Write(formats, ToWhole(std::nearbyint(seconds)), showOnlyBigPartAtZeroSmall);
}

std::string FormatTime(const TimerFormatStrings& formats, Engine::Ticks remaining) {
    const int64_t seconds = std::chrono::duration_cast<std::chrono::seconds>(remaining).count();
    return Write(formats, std::max<int64_t>(seconds, 1), false);
}

std::string FormatClock(float seconds) {
    const int64_t total = ToWhole(std::ceil(seconds));
    return Engine::FillIn("{0:D2}:{1:D2}:{2:D2}",
                          {std::to_string(total / SecondsInHour), std::to_string(total % SecondsInHour / SecondsInMinute),
                           std::to_string(total % SecondsInMinute)});
}

}

}
