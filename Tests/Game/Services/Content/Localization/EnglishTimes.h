/*
 * Formats times for tests with the fallback formats of TimerFormatter, so it is ready at once and
 * needs no localization manager; the work itself is left to TimerFormatBuilder.
 */
#pragma once

#include "Game/Services/Content/Localization/TimerFormatter.h"

namespace Game::Services::Localization {

struct EnglishTimes : ITimerFormatter {
    bool IsReady() const override { return true; }
    std::string FormatTime(float seconds, bool showOnlyBigPartAtZeroSmall) const override {
        return TimerFormatBuilder::FormatTime(TimerFormatter::FallbackFormats(), seconds, showOnlyBigPartAtZeroSmall);
    }
    std::string FormatTime(Engine::Ticks remaining) const override {
        return TimerFormatBuilder::FormatTime(TimerFormatter::FallbackFormats(), remaining);
    }
    std::string FormatClock(float seconds) const override { return TimerFormatBuilder::FormatClock(seconds); }
};

}
