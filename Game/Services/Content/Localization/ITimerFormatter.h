#pragma once

#include <string>

#include "Engine/Frame/Clock.h"

namespace Game::Services::Localization {

class ITimerFormatter {
public:
    virtual ~ITimerFormatter() = default;

    // Whether the formats of the language have been loaded. Until then, FormatTime returns an empty text.
    virtual bool IsReady() const = 0;

    // For example "01h 30m" or "04m 09s". If `showOnlyBigPartAtZeroSmall` is true, returns "30m" instead of "30m 00s".
    virtual std::string FormatTime(float seconds, bool showOnlyBigPartAtZeroSmall) const = 0;
    // Formats a countdown, which never shows less than one second.
    virtual std::string FormatTime(Engine::Ticks remaining) const = 0;
    // For example "25:00:00". The format is the same in every language.
    virtual std::string FormatClock(float seconds) const = 0;
};

}
