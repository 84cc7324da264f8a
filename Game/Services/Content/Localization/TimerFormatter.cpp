#include "Game/Services/Content/Localization/TimerFormatter.h"

#include "Engine/Tasks/Together.h"
#include "Engine/Text/Texts.h"

namespace Game::Services::Localization {

using Engine::Task;

namespace {

struct Format {
    std::string TimerFormatStrings::* text;
    const char* key;
    const char* fallback;
};
constexpr Format Formats[] = {
    {&TimerFormatStrings::daysHours, "timeFormat/Timer1", "{0:D2}d {1:D2}h"},
    {&TimerFormatStrings::hoursMinutes, "timeFormat/Timer2", "{0:D2}h {1:D2}m"},
    {&TimerFormatStrings::minutesSeconds, "timeFormat/Timer3", "{0:D2}m {1:D2}s"},
    {&TimerFormatStrings::days, "Timer/Days", "{0:D2}d"},
    {&TimerFormatStrings::hours, "Timer/Hours", "{0:D2}h"},
    {&TimerFormatStrings::minutes, "Timer/Minutes", "{0:D2}m"},
    {&TimerFormatStrings::seconds, "Timer/Seconds", "{0:D2}s"},
};

// Returns whether `text` uses the same placeholders as `fallback`.
bool IsUsable(const std::string& text, const std::string& fallback) {
    const auto shows = [](const std::string& format, const char* number) {
        return Engine::FillIn(format, {"<first>", "<second>"}).find(number) != std::string::npos;
    };
    return shows(text, "<first>") && shows(text, "<second>") == shows(fallback, "<second>");
}

}

const TimerFormatStrings& TimerFormatter::FallbackFormats() {
    static const TimerFormatStrings formats = [] {
        TimerFormatStrings english;
        for (const Format& format : Formats) english.*format.text = format.fallback;
        return english;
    }();
    return formats;
}

Task<> TimerFormatter::InitializeAsync(Engine::CancellationToken token) {
    co_await LocalizeStrings(std::move(token));
    m_localeChanged = m_localization.OnLocaleChanged.Subscribe([this](const std::string&) {
        m_loading.EndAll();
        m_loading.Run(LocalizeStrings({}));
    });
}

Task<> TimerFormatter::LocalizeStrings(Engine::CancellationToken token) {
    m_formats = {};
    try {
        std::vector<Task<std::string>> lookups;
        for (const Format& format : Formats) lookups.push_back(m_localization.GetLocalizedStringAsync(format.key));
        const std::vector<std::string> texts = co_await Engine::AllOf(std::move(lookups));
        token.ThrowIfCancelled();
        for (size_t i = 0; i < texts.size(); ++i) {
            const Format& format = Formats[i];
            m_formats.*format.text = texts[i].empty() || IsUsable(texts[i], format.fallback) ? texts[i] : format.fallback;
        }
    } catch (const std::exception&) {
        m_formats = FallbackFormats();
    } catch (const Engine::Cancelled&) {
        m_formats = FallbackFormats();
    }
}

}
