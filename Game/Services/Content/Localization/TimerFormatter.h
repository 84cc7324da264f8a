#pragma once

#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Content/Localization/TimerFormatBuilder.h"

namespace Game::Services::Localization {

class TimerFormatter : public ITimerFormatter {
public:
    TimerFormatter(ILocalizationManager& localization, const Engine::ErrorReporter& errors)
        : m_localization(localization), m_loading(errors) {}

    Engine::Task<> InitializeAsync(Engine::CancellationToken token = {});

    bool IsReady() const override { return m_formats.IsReady(); }
    std::string FormatTime(float seconds, bool showOnlyBigPartAtZeroSmall) const override {
        return TimerFormatBuilder::FormatTime(m_formats, seconds, showOnlyBigPartAtZeroSmall);
    }
    std::string FormatTime(Engine::Ticks remaining) const override {
        return TimerFormatBuilder::FormatTime(m_formats, remaining);
    }
    std::string FormatClock(float seconds) const override { return TimerFormatBuilder::FormatClock(seconds); }

    static const TimerFormatStrings& FallbackFormats();

private:
    Engine::Task<> LocalizeStrings(Engine::CancellationToken token);

    ILocalizationManager& m_localization;
    TimerFormatStrings m_formats;
    Engine::Subscription m_localeChanged;
    Engine::TaskScope m_loading;
};

}
