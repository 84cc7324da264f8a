#include <gtest/gtest.h>

#include "Game/LiveOps/Events/TokenStages.h"
#include "Game/LiveOps/WeeklyPeriod.h"
#include "Game/Services/Foundation/Configuration/Sections/Events.h"

namespace Game::LiveOps {
namespace {

using namespace std::chrono;
using namespace std::chrono_literals;
using Services::Time::Schedule;

constexpr Engine::UtcTime Monday = sys_days(2026y / 1 / 5);

TEST(WeeklyPeriodTest, APeriodCountsAsTheSameInEveryTimeZone) {
    const Services::Configuration::WeeklyTime start{"MON", "10:00"};
    const auto tokyo = *start.For(72h).FindPeriod(Monday + 12h, 9);
    const auto sanFrancisco = *start.For(72h).FindPeriod(Monday + 48h, -8);
    EXPECT_NE(tokyo.start, sanFrancisco.start);
    EXPECT_FALSE(sanFrancisco.IsAfter(tokyo));
    EXPECT_TRUE(start.For(72h).FindPeriod(Monday + 120h, 9)->IsAfter(sanFrancisco));
    const auto whole = *start.For(weeks(1)).FindPeriod(Monday + 20h, -8);
    EXPECT_TRUE(whole.Later(weeks(1)).IsAfter(whole));
    // The next period counts as later even if the saved UTC offset was rounded from -3.5 to -3 hours.
    auto kept = *start.For(weeks(1)).FindPeriod(Monday + 20h, -3.5);
    const auto next = kept.Later(weeks(1));
    kept.utcOffsetHours = -3;
    EXPECT_TRUE(next.IsAfter(kept));
    EXPECT_FALSE(kept.IsAfter(kept));
    // A short period does not count as later than itself, so it cannot run twice.
    const auto quick = *start.For(30min).FindPeriod(Monday + 10h, 0);
    EXPECT_FALSE(quick.IsAfter(quick));
    EXPECT_TRUE(quick.Later(1h).IsAfter(quick));
}

TEST(WeeklyPeriodTest, OnlySupportedTypesOfSchedulesAreUsed) {
    const Services::Configuration::WeeklySchedule schedules[] = {
        {.type = "BiWeekly", .start = {"MON", "10:00"}, .durationSeconds = 3600}};
    EXPECT_FALSE(GetRunningPeriod(schedules, Monday + 10h, 0));
    EXPECT_EQ(GetRunningPeriod(schedules, Monday + 10h, 0, {"weekly", "biweekly"})->start, Monday + 10h);
}

TEST(WeeklyPeriodTest, PeriodsRepeatAtAnyInterval) {
    const Engine::LocalTime first((Monday + 10h).time_since_epoch());
    const auto find = [&](Engine::UtcTime now) { return *Schedule{first, 60min, 24h}.FindPeriod(now, 2); };
    EXPECT_EQ(find(Monday + 56h + 30min).start, Monday + 56h);
    EXPECT_EQ(find(Monday + 57h).start, Monday + 80h);
    EXPECT_EQ(find(Monday).start, Monday + 8h);
    EXPECT_EQ((Schedule{first, 60min}.FindPeriod(Monday + 100h, 0)->start), Monday + 10h);
}

TEST(WeeklyPeriodTest, TheConfigurationOfEachEventIsReadAsASchedule) {
    using namespace Services::Configuration;
    const struct {
        const char* name;
        Schedule schedule;
        Engine::UtcTime now, start, end;
    } cases[] = {
        {"race", WeekendRaceConfig{.eventStart = {"FRI", "10:00"}, .eventEnd = {"MON", "9:30"}}.ToSchedule(), Monday + 9h,
         Monday - 62h, Monday + 9h + 30min},
        {"a whole week", WeekendRaceConfig{.eventStart = {"FRI", "10:00"}, .eventEnd = {"fri", "10:00"}}.ToSchedule(),
         Monday, Monday - 62h, Monday + 106h},
        // The current period runs until 10:00. But this schedule switches to the next period at 0:00 of the same day.
        {"an hour before a start", WeeklyTime{"MON", "10:00"}.For(weeks(1)), Monday + 9h, Monday + 10h, Monday + 178h},
        {"quest", LavaQuestEventScheduleConfig{"Weekly", {"TUE", "0:00"}, 3600}.ToSchedule(), Monday, Monday + 24h,
         Monday + 25h},
        {"puzzle", PuzzleEventSchedule{{"SUN", "20:00"}, 7200}.ToSchedule(), Monday, Monday + 140h + 24h, Monday + 166h},
        {"dig", DiggingConfig{.schedule = {{"", {"MON", "10:00"}, 3600}}}.ToSchedule(), Monday + 11h, Monday + 178h,
         Monday + 179h},
        {"biweekly dig", DiggingConfig{.schedule = {{"BiWeekly", {"MON", "10:00"}, 3600}}}.ToSchedule(), Monday + 11h,
         Monday + 346h, Monday + 347h},
        {"biweekly dig of nine days", DiggingConfig{.schedule = {{"biweekly", {"MON", "10:00"}, 9 * 86400}}}.ToSchedule(),
         Monday + 177h, Monday + 10h, Monday + 226h},
    };
    for (const auto& [name, schedule, now, start, end] : cases) {
        const auto period = schedule.FindPeriod(now, 0);
        ASSERT_TRUE(period) << name;
        EXPECT_EQ(period->start, start) << name;
        EXPECT_EQ(period->end, end) << name;
    }
    for (const Schedule& never :
         {WeekendRaceConfig{.eventStart = {"FRI", "10:00"}, .eventEnd = {"MO", "10:00"}}.ToSchedule(),
          LavaQuestEventScheduleConfig{"daily", {"TUE", "0:00"}, 3600}.ToSchedule(), WeeklyTime{"TUE", "24:00"}.For(1h),
          WeeklyTime{"TUE", "9:00"}.For(0h), DiggingConfig().ToSchedule()}) {
        EXPECT_FALSE(never.FindPeriod(Monday, 0));
    }
}

TEST(TokenStagesTest, ExcessTokensGoIntoTheNextStage) {
    const int32_t targets[] = {10, 20};
    const auto filled = FillStages(targets, 0, 8, 25);
    ASSERT_EQ(filled.size(), 2);
    EXPECT_EQ(filled[0].from, 8);
    EXPECT_TRUE(filled[0].IsFull() && filled[1].IsFull());
    EXPECT_EQ(FillStages(targets, 0, 8, 5)[1].to, 3);
    EXPECT_TRUE(FillStages(targets, 2, 0, 5).empty());
}

}
}
