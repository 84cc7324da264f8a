#pragma once

#include <string>

#include "Engine/Frame/Clock.h"

namespace Game::Services::Localization {

// Writes how much time is left, in the player's language.
class ITimerFormatter {
public:
    virtual ~ITimerFormatter() = default;

    // Whether the words of the language are there. Before, the first of these writes nothing.
    virtual bool IsReady() const = 0;

    // "01h 30m", "04m 09s"; with `showOnlyBigPartAtZeroSmall` also "30m" in place of "30m 00s".
    virtual std::string FormatTime(float seconds, bool showOnlyBigPartAtZeroSmall) const = 0;
    // The same for a countdown, which never shows that nothing is left.
    virtual std::string FormatTime(Engine::Ticks remaining) const = 0;
    // "25:00:00", in every language.
    virtual std::string FormatClock(float seconds) const = 0;
};

}
