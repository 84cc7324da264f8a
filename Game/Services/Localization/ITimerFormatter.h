#pragma once

#include <string>

namespace Game::Services::Localization {

// Writes how much time is left, in the player's language.
class ITimerFormatter {
public:
    virtual ~ITimerFormatter() = default;

    // "01h 30m", "04m 09s"; with `showOnlyBigPartAtZeroSmall` also "30m" in place of "30m 00s".
    virtual std::string FormatTime(float seconds, bool showOnlyBigPartAtZeroSmall) const = 0;
};

}
