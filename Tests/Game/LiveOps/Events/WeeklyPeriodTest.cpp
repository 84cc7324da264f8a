#include <gtest/gtest.h>

#include "Game/LiveOps/Events/TokenStages.h"
#include "Game/LiveOps/WeeklyPeriod.h"

namespace Game::LiveOps {
namespace {

using namespace std::chrono;
using namespace std::chrono_literals;

constexpr Engine::UtcTime Monday = sys_days(2026y / 1 / 5);

TEST(WeeklyPeriodTest, AWeekIsKnownAgainWhereverThePlayerIs) {
    const Services::Configuration::WeeklyTime start{"MON", "10:00"};
    const auto tokyo = *GetWeeklyPeriod(start, 259200, Monday + 12h, 9);
    const auto sanFrancisco = *GetWeeklyPeriod(start, 259200, Monday + 48h, -8);
    EXPECT_NE(tokyo.start, sanFrancisco.start);
    EXPECT_FALSE(sanFrancisco.IsAfter(tokyo));
    EXPECT_TRUE(GetWeeklyPeriod(start, 259200, Monday + 120h, 9)->IsAfter(sanFrancisco));
    // One that lasts the whole week is followed by the next.
    const auto whole = *GetWeeklyPeriod(start, 604800, Monday + 20h, -8);
    EXPECT_TRUE(whole.Later(weeks(1)).IsAfter(whole));
    // So it is for a record that has forgotten half an hour of Newfoundland.
    auto kept = *GetWeeklyPeriod(start, 604800, Monday + 20h, -3.5);
    const auto next = kept.Later(weeks(1));
    kept.utcOffsetHours = -3;
    EXPECT_TRUE(next.IsAfter(kept));
    EXPECT_FALSE(kept.IsAfter(kept));
    // However short it is, nobody gets it twice.
    const auto quick = *GetWeeklyPeriod(start, 1800, Monday + 10h, 0);
    EXPECT_FALSE(quick.IsAfter(quick));
    EXPECT_TRUE(quick.Later(1h).IsAfter(quick));
}

TEST(WeeklyPeriodTest, EventsSayWhichTypesOfScheduleTheyKnow) {
    const Services::Configuration::WeeklySchedule schedules[] = {
        {.type = "BiWeekly", .start = {"MON", "10:00"}, .durationSeconds = 3600}};
    EXPECT_FALSE(GetRunningPeriod(schedules, Monday + 10h, 0));
    EXPECT_EQ(GetRunningPeriod(schedules, Monday + 10h, 0, {"weekly", "biweekly"})->start, Monday + 10h);
}

TEST(WeeklyPeriodTest, PeriodsComeBackAfterAnyInterval) {
    const Engine::LocalTime first((Monday + 10h).time_since_epoch());
    const auto find = [&](Engine::UtcTime now) { return *GetRepeatingPeriod(first, 60min, 24h, now, 2); };
    EXPECT_EQ(find(Monday + 56h + 30min).start, Monday + 56h);
    EXPECT_EQ(find(Monday + 57h).start, Monday + 80h);
    EXPECT_EQ(find(Monday).start, Monday + 8h);
    EXPECT_EQ(GetRepeatingPeriod(first, 60min, 0min, Monday + 100h, 0)->start, Monday + 10h);
}

TEST(TokenStagesTest, WhatIsTooMuchGoesIntoTheNextStage) {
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
