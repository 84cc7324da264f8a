#include "Game/Services/Content/Localization/TimerFormatter.h"

#include <limits>

#include "Tests/Game/Services/Content/Localization/EnglishTexts.h"
#include "Tests/Game/Services/Content/Localization/EnglishTimes.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::Localization {
namespace {

using namespace std::chrono_literals;

TEST(TimerFormatBuilderTest, ATimeIsWrittenInItsLargestUnitsOrAsAClock) {
    const EnglishTimes times;
    constexpr float Endless = std::numeric_limits<float>::infinity();
    const struct {
        float seconds;
        const char* whole;
        const char* large;
    } cases[] = {
        {90061, "01d 01h", "01d 01h"},
        {86400, "01d 00h", "01d"},
        {91800, "01d 01h", "01d 01h"},
        {86399, "23h 59m", "23h 59m"},
        {86399.5f, "01d 00h", "01d"},
        {5400, "01h 30m", "01h 30m"},
        {3600, "01h 00m", "01h"},
        {3599.5f, "01h 00m", "01h"},
        {59.5f, "01m 00s", "01m"},
        {2.5f, "00m 02s", "00m 02s"},
        {3.5f, "00m 04s", "00m 04s"},
        {0.5f, "00m 00s", "00m"},
        {-3, "00m 00s", "00m"},
        {8640000, "100d 00h", "100d"},
        {Endless, "00m 00s", "00m"},
        {std::nanf(""), "00m 00s", "00m"},
        {1e30f, "24855d 03h", "24855d 03h"},
    };
    for (const auto& time : cases) {
        EXPECT_EQ(times.FormatTime(time.seconds, false), time.whole) << time.seconds;
        EXPECT_EQ(times.FormatTime(time.seconds, true), time.large) << time.seconds;
    }
    const std::pair<Engine::Ticks, const char*> spans[] = {
        {0s, "00m 01s"}, {-5s, "00m 01s"}, {3599900ms, "59m 59s"}, {1h, "01h 00m"}, {25h, "01d 01h"}};
    for (const auto& [span, text] : spans) EXPECT_EQ(times.FormatTime(span), text);
    const std::pair<float, const char*> clocks[] = {
        {90000, "25:00:00"}, {0.2f, "00:00:01"}, {3599.01f, "01:00:00"}, {-7, "00:00:00"}};
    for (const auto& [seconds, text] : clocks) EXPECT_EQ(times.FormatClock(seconds), text);
}

struct TimerFormatterTest : Velmora::FrameworkTest {
    EnglishTexts texts{frame};
    TimerFormatter times{texts, reporter};
};

TEST_F(TimerFormatterTest, TimesFollowTheLanguageAndInvalidFormatsFallBackToEnglish) {
    EXPECT_EQ(times.FormatTime(60, false), "");
    times.InitializeAsync().Take();
    EXPECT_EQ(times.FormatTime(90000, false), "01d 01h");

    texts.texts = ReadShippedTexts("De");
    texts.texts["timeFormat/Timer2"] = "%s %n {7} Stunden";
    texts.OnLocaleChanged.Fire("de");
    EXPECT_EQ(times.FormatTime(90000, false), "1\u00A0T\u00A01\u00A0h");
    EXPECT_EQ(times.FormatTime(3660, false), "01h 01m");

    texts.texts["Timer/Seconds"] = "";
    texts.OnLocaleChanged.Fire("de");
    EXPECT_FALSE(times.IsReady());
}

TEST_F(TimerFormatterTest, OnlyTheLastChangeOfTheLanguageCounts) {
    times.InitializeAsync().Take();
    texts.seconds = 1;
    texts.OnLocaleChanged.Fire("de");
    EXPECT_FALSE(times.IsReady());
    Run(0.5);
    texts.seconds = 0;
    texts.texts = ReadShippedTexts("De");
    texts.OnLocaleChanged.Fire("de");
    Run(2);
    EXPECT_EQ(times.FormatTime(90000, false), "1\u00A0T\u00A01\u00A0h");
}

}
}
