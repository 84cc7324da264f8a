#include "Game/Services/Foundation/Time/Calendar.h"

#include <gtest/gtest.h>

namespace Game::Services::Time {
namespace {

using namespace std::chrono_literals;

TEST(CalendarTest, WeekdaysAndTimesOfDayAreRead) {
    for (const std::string text : {"mon", "Mon", "MON"}) EXPECT_EQ(ParseWeekday(text), std::chrono::Monday);
    EXPECT_EQ(ParseWeekday("SUN"), std::chrono::Sunday);
    for (const std::string text : {"", "MONDAY", " MON", "UNM"}) EXPECT_FALSE(ParseWeekday(text)) << text;

    EXPECT_EQ(ParseTimeOfDay("9:30"), 9h + 30min);
    EXPECT_EQ(ParseTimeOfDay("09:30"), 9h + 30min);
    EXPECT_EQ(ParseTimeOfDay("23:59"), 23h + 59min);
    for (const std::string text : {"", "930", "24:00", "9:60", "9:3", "009:30", ":30", "9:30:00", "-9:30", "9:+3"}) {
        EXPECT_FALSE(ParseTimeOfDay(text)) << text;
    }
}

TEST(CalendarTest, TheOrThrowFunctionsThrowForInvalidText) {
    EXPECT_EQ(ParseWeekdayOrThrow("Mon"), std::chrono::Monday);
    EXPECT_THROW(ParseWeekdayOrThrow("XYZ"), std::invalid_argument);
    EXPECT_EQ(ParseTimeExactOrThrow("09:30", "hh\\:mm"), 9h + 30min);
    EXPECT_EQ(ParseTimeExactOrThrow("9:30", "h\\:mm"), 9h + 30min);
    EXPECT_THROW(ParseTimeExactOrThrow("9:30", "hh\\:mm"), std::invalid_argument);
}

TEST(CalendarTest, DurationsAreRead) {
    EXPECT_EQ(TryParseTime("9:30"), Engine::Ticks(9h + 30min));
    EXPECT_EQ(TryParseTime(" -1.02:03:04.5 "), -Engine::Ticks(26h + 3min + 4500ms));
    EXPECT_EQ(TryParseTime("2"), Engine::Ticks(48h));
    for (const std::string text : {"", "x", "24:00", "1:60", "1:2:3:4", "9:"}) EXPECT_FALSE(TryParseTime(text)) << text;
}

TEST(CalendarTest, ASavedTimeIsConvertedToUtc) {
    const Engine::UtcTime noon = std::chrono::sys_days(2024y / 5 / 1) + 12h;
    const auto unspecified = Engine::StoredTime::Unspecified(Engine::LocalTime(noon.time_since_epoch()));
    EXPECT_EQ(ToUtcInstant(unspecified, 3), noon - 3h);
    EXPECT_EQ(ToUtcInstant(unspecified, -5.5), noon + 5h + 30min);
    EXPECT_EQ(ToUtcInstant(noon, 3), noon);
    EXPECT_EQ(ToUnixSecondsFromUtc(noon), ToUnixSeconds(noon));
    EXPECT_EQ(ToUnixSecondsFromUtc(unspecified), ToUnixSeconds(Engine::ToUtc(Engine::LocalTime(noon.time_since_epoch()))));
}

TEST(CalendarTest, UnixTimeIsConvertedInBothDirections) {
    EXPECT_EQ(FromUnixSeconds(86400), Engine::UtcTime(std::chrono::sys_days(1970y / 1 / 2)));
    for (const int64_t seconds : {int64_t{0}, int64_t{-62'135'596'800}, int64_t{253'402'300'799}}) {
        EXPECT_EQ(ToUnixSeconds(FromUnixSeconds(seconds)), seconds);
    }
    EXPECT_THROW(FromUnixSeconds(253'402'300'800), std::out_of_range);
    EXPECT_THROW(FromUnixSeconds(INT64_MIN), std::out_of_range);
}

}
}
