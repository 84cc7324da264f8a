#include <gtest/gtest.h>

#include "Game/LiveOps/DecoyOffer/DecoyOfferScheduleProvider.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Time/Calendar.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game::LiveOps::DecoyOffer {
namespace {

using Services::Configuration::DecoyOfferConfig;
using Services::Configuration::DecoyOfferConfig_EventEntry;
using Services::Configuration::DecoyOfferConfig_ScheduleEntry;

constexpr int32_t Hour = 3600;
constexpr int32_t Day = 24 * Hour;

DecoyOfferConfig_EventEntry Event(std::string id, std::vector<DecoyOfferConfig_ScheduleEntry> schedule) {
    return {.eventId = std::move(id), .schedule = std::move(schedule)};
}

Engine::UtcTime At(const std::string& time) {
    return Engine::UtcTime(Services::Time::ParseDateTime(time)->time_since_epoch());
}

std::string Describe(const std::optional<DecoyOfferScheduleDto>& item) {
    if (!item) return "none";
    const time_t start = Services::Time::ToUnixSeconds(item->start);
    char text[20];
    std::strftime(text, sizeof text, " %F %R", std::gmtime(&start));
    return item->editionId + text;
}

struct Case {
    DecoyOfferConfig_ScheduleEntry entry;
    std::string time, now, next;
};

struct DecoyOfferScheduleTest : testing::Test {
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr) { ADD_FAILURE(); }};
    Engine::Frame frame{clock, errors};
    Services::Time::TestServerTime serverTime{frame};
    DecoyOfferConfig config;
    DecoyOfferScheduleProvider schedule{config, serverTime};
};

// 2 March 2026 is a Monday.
TEST_F(DecoyOfferScheduleTest, TheScheduleFindsWeeklyAndMonthlyPeriods) {
    const DecoyOfferConfig_ScheduleEntry monday{"weekly", {"MON", "10:00"}, 3 * Day};
    const DecoyOfferConfig_ScheduleEntry lastDay{"monthly", {"31", "9:05"}, Day};
    const std::vector<Case> cases{
        {monday, "2026-03-02 09:59", "none", "a 2026-03-02 10:00"},
        {monday, "2026-03-02 10:00", "a 2026-03-02 10:00", "a 2026-03-09 10:00"},
        {monday, "2026-03-04 09:00", "a 2026-03-02 10:00", "a 2026-03-09 10:00"},
        {monday, "2026-03-05 10:00", "none", "a 2026-03-09 10:00"},
        {{"weekly", {"mon", "9:05"}, Day}, "2026-03-02 12:00", "a 2026-03-02 09:05", "a 2026-03-09 09:05"},
        // This period continues into the next week.
        {{"weekly", {"SAT", "8:00"}, 3 * Day}, "2026-03-03 07:00", "a 2026-02-28 08:00", "a 2026-03-07 08:00"},

        {lastDay, "2026-03-31 09:04", "none", "a 2026-03-31 09:05"},
        {lastDay, "2026-03-31 09:05", "a 2026-03-31 09:05", "a 2026-04-30 09:05"},
        {lastDay, "2026-03-01 09:00", "a 2026-02-28 09:05", "a 2026-03-31 09:05"},
        {lastDay, "2024-02-29 10:00", "a 2024-02-29 09:05", "a 2024-03-31 09:05"},
        {{"monthly", {"20", "0:00"}, 20 * Day}, "2026-01-03 00:00", "a 2025-12-20 00:00", "a 2026-01-20 00:00"},

        // A period of 0 seconds never runs, but it is found as the next one.
        {{"weekly", {"MON", "10:00"}, 0}, "2026-03-02 10:00", "none", "a 2026-03-09 10:00"},
    };
    for (const Case& c : cases) {
        config.events = {Event("a", {c.entry})};
        clock.SetUtcNow(At(c.time));
        EXPECT_EQ(Describe(schedule.TryGetScheduleItemForActualTime()), c.now) << c.time;
        EXPECT_EQ(Describe(schedule.TryGetNextScheduleItem(At(c.time))), c.next) << c.time;
    }
}

TEST_F(DecoyOfferScheduleTest, TheFirstValidEventIsUsed) {
    std::vector<DecoyOfferConfig_ScheduleEntry> senseless{{"daily", {"MON", "10:00"}, Day},
                                                          {"Weekly", {"MON", "10:00"}, Day}};
    for (const char* day : {"Monday", "1", ""}) senseless.push_back({"weekly", {day, "10:00"}, Day});
    for (const char* day : {"0", "32", "x", "1x", "", "99999999999"}) senseless.push_back({"monthly", {day, "10:00"}, Day});
    for (const char* time : {"9:5", "24:00", "09:05:00", ""}) senseless.push_back({"weekly", {"MON", time}, Day});
    const DecoyOfferConfig_ScheduleEntry monday{"weekly", {"MON", "10:00"}, Day};
    const DecoyOfferConfig_ScheduleEntry tuesday{"weekly", {"TUE", "10:00"}, 7 * Day};

    config.events = {Event("senseless", senseless), Event("", {monday})};
    const auto time = At("2026-03-02 12:00");
    EXPECT_EQ(schedule.TryGetScheduleItem(time), std::nullopt);
    EXPECT_EQ(schedule.TryGetNextScheduleItem(time), std::nullopt);

    config.events.push_back(Event("long", {tuesday}));
    config.events.push_back(Event("short", {monday, tuesday}));
    EXPECT_EQ(Describe(schedule.TryGetScheduleItem(time)), "long 2026-02-24 10:00");
    EXPECT_EQ(Describe(schedule.TryGetNextScheduleItem(time)), "long 2026-03-03 10:00");
    EXPECT_EQ(schedule.TryGetScheduleItem({}), std::nullopt);
    EXPECT_EQ(schedule.TryGetNextScheduleItem({}), std::nullopt);
}

// For a shown offer, the save contains the start time of its event, but not the event's id. If several events were
// running at this time, the one that started exactly then and is still running must be found. Otherwise, the offer
// would end and start again at each check. If there is no such event, the first one that was running then is found.
TEST_F(DecoyOfferScheduleTest, TheEventOfAnOfferThatIsAlreadyShownIsFound) {
    config.events = {Event("short", {{"weekly", {"MON", "10:00"}, 2 * Hour}}),
                     Event("long", {{"weekly", {"MON", "11:00"}, Day}}),
                     Event("other", {{"weekly", {"MON", "10:00"}, Day}})};
    clock.SetUtcNow(At("2026-03-02 11:30"));
    EXPECT_EQ(Describe(schedule.TryGetShownScheduleItem(At("2026-03-02 10:00"))), "short 2026-03-02 10:00");
    clock.SetUtcNow(At("2026-03-02 13:00"));
    EXPECT_EQ(Describe(schedule.TryGetShownScheduleItem(At("2026-03-02 11:00"))), "long 2026-03-02 11:00");
    EXPECT_EQ(Describe(schedule.TryGetShownScheduleItem(At("2026-03-02 10:00"))), "other 2026-03-02 10:00");
    clock.SetUtcNow(At("2026-03-04 10:00"));
    EXPECT_EQ(Describe(schedule.TryGetShownScheduleItem(At("2026-03-02 11:00"))), "short 2026-03-02 10:00");
}

}
}
