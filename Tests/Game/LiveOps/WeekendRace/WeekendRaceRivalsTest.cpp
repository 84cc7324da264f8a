#include <gtest/gtest.h>

#include <numeric>

#include "Game/LiveOps/WeekendRace/WeekendRaceRivals.h"

namespace Game::LiveOps::WeekendRace {
namespace {

using namespace std::chrono;

constexpr Engine::UtcTime Start = sys_days(January / 9 / 2026) + 10h;

WeekendRaceStageConfig Stage(int32_t goal = 4) {
    return {.levelsGoal = goal, .botParams = {{100, 200, 10}, {200, 300, 10}, {300, 400, 10}, {600, 700, 10}}};
}

WeekendActiveRaceData Join(int32_t seed, const WeekendRaceStageConfig& stage = Stage()) {
    EmbeddedRandom random(seed);
    return {.playerStartLevel = 20,
            .targetLevelsCount = stage.levelsGoal,
            .participantDatas = GenerateBots(BotsCount, stage, {"Mia", "Ravi", "Lotte", "Ben"}, Start, random)};
}

// "Mia 3 (2)" means that Mia has won three levels and is second.
std::string Describe(const WeekendActiveRaceData& race, int32_t level) {
    std::string text;
    for (const auto& boat : GetParticipants(race, level)) {
        text += (boat.name.empty() ? "You" : " " + boat.name) + " " + std::to_string(boat.levelsProgress) + " (" +
                std::to_string(boat.position) + ")";
    }
    return text;
}

TEST(WeekendRaceRivalsTest, ASeedGivesTheSameRaceHoweverOftenItIsUpdated) {
    constexpr struct {
        minutes at;
        int32_t level;
        const char* course;
    } Course[] = {
        {0min, 20, "You 0 (1) Ravi 0 (2) Mia 0 (3) Lotte 0 (4) Ben 0 (5)"},
        {60min, 21, "You 1 (1) Ravi 1 (2) Mia 0 (3) Lotte 0 (4) Ben 0 (5)"},
        {120min, 22, "You 2 (2) Ravi 4 (1) Mia 1 (3) Lotte 1 (4) Ben 0 (5)"},
        {200min, 22, "You 2 (3) Ravi 4 (1) Mia 3 (2) Lotte 2 (4) Ben 0 (5)"},
        {320min, 23, "You 3 (3) Ravi 4 (1) Mia 4 (2) Lotte 2 (4) Ben 0 (5)"},
        {420min, 23, "You 3 (4) Ravi 4 (1) Mia 4 (2) Lotte 4 (3) Ben 1 (5)"},
    };
    WeekendActiveRaceData watched = Join(49);
    minutes time = 0min;
    for (const auto& moment : Course) {
        WeekendActiveRaceData unseen = Join(49);
        UpdateRace(unseen, moment.level, Start + moment.at);
        for (; time <= moment.at; time += 5min) UpdateRace(watched, moment.level, Start + time);
        EXPECT_EQ(Describe(watched, moment.level), moment.course) << moment.at;
        EXPECT_EQ(Describe(unseen, moment.level), moment.course) << moment.at;
    }
    EXPECT_TRUE(watched.isFinished) << "the race ends when three rivals have finished";
    UpdateRace(watched, 30, Start + 90h);
    EXPECT_EQ(Describe(watched, 30), Course[5].course) << "a finished race does not change";
}

TEST(WeekendRaceRivalsTest, TheTimesOfABotsLevelsAddUpToItsFinishTime) {
    for (int32_t seed = 0; seed < 50; ++seed) {
        const auto race = Join(seed, Stage(8));
        for (const auto& bot : *race.participantDatas) {
            const auto whole = std::accumulate(bot.intervals->begin(), bot.intervals->end(), 8 * bot.minStageDuration);
            EXPECT_NEAR(whole, duration_cast<minutes>(bot.finishDateTicks.Utc() - Start).count(), 0.01);
            EXPECT_GE(std::ranges::min(*bot.intervals), 0);
        }
    }
    EmbeddedRandom random(1);
    EXPECT_EQ(GetBotIntervals(20, 3, 10, random), (std::vector<float>{0, 0}))
        << "the minimum times of the levels exceed the finish time";
    EXPECT_TRUE(GetBotIntervals(20, 1, 10, random).empty());
}

TEST(WeekendRaceRivalsTest, InvalidRivalSettingsAreCorrectedAndWithoutSettingsThereAreNoRivals) {
    EmbeddedRandom random(1);
    EXPECT_TRUE(GenerateBots(4, {.levelsGoal = 3}, {}, Start, random).empty());
    const auto bots = GenerateBots(4, {.levelsGoal = 3, .botParams = {{60, 10, 0}}}, {"Mia"}, Start, random);
    ASSERT_EQ(bots.size(), 4);
    EXPECT_EQ(bots[0].name, "Mia");
    EXPECT_EQ(bots[3].name, "Player_5");
    EXPECT_EQ(bots[3].minStageDuration, 5);
    EXPECT_EQ(bots[3].finishDateTicks.Utc(), Start + 60min);
}

}
}
