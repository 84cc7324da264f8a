#pragma once

#include <string>

#include "Engine/Frame/Clock.h"

namespace Game::Services::Localization {

// The time formats of a language, for example "{0:D2}h {1:D2}m".
struct TimerFormatStrings {
    std::string daysHours;
    std::string hoursMinutes;
    std::string minutesSeconds;
    std::string days;
    std::string hours;
    std::string minutes;
    std::string seconds;

    bool IsReady() const;
};

// See ITimerFormatter.
namespace TimerFormatBuilder {

std::string FormatTime(const TimerFormatStrings& formats, float seconds, bool showOnlyBigPartAtZeroSmall);
std::string FormatTime(const TimerFormatStrings& formats, Engine::Ticks remaining);
std::string FormatClock(float seconds);

}

}
