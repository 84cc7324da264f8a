#include <gmock/gmock.h>

#include "Game/LiveOps/LavaQuest/LavaQuestBots.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Game::LiveOps::LavaQuest {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::Ge;
using testing::Le;

LavaQuestEventDomainSaveData Event(int32_t steps, int32_t bots, int32_t atFinalMin, int32_t atFinalMax,
                                   std::vector<Services::Saves::LavaQuestBotsDropRangeSaveData> drops) {
    return {
        .maxSteps = steps,
        .botsSettings = {{.totalBotsAmount = bots, .botIconsAmount = 12, .botsDropVisualMap = {{1, 20, 2}, {21, 99, 3}}}},
        .stageSettings = {{.botsAtFinal = {{atFinalMin, atFinalMax}}, .botsDrop = std::move(drops)}}};
}

std::vector<int32_t> Counts(const std::vector<LavaQuestBotsDataAtStep>& bots) {
    std::vector<int32_t> counts;
    for (const auto& step : bots) counts.push_back(step.totalAmount);
    return counts;
}

// Testers repeat a run with the seed from its analytics events. So these results must not change.
TEST(LavaQuestBotsTest, ASeedAlwaysGivesTheSameRun) {
    const auto event = Event(5, 99, 4, 9, {{0.2f, 0.35f}, {0.25f, 0.4f}, {0.25f, 0.45f}, {0.3f, 0.5f}});
    struct Run {
        int32_t seed;
        std::vector<int32_t> counts;
        int32_t firstIconSeed, firstAnimationSeed, lastIconSeed, lastAnimationSeed;
    };
    const Run runs[] = {
        {1, {99, 79, 54, 32, 18, 5}, 548524702, 1251468910, 358205995, 1525665096},
        {12345, {99, 79, 50, 33, 18, 4}, 2054875889, 1510638105, 1139756171, 81510186},
        {2147483646, {99, 72, 54, 37, 20, 5}, 1589046686, 566414434, 2129606247, 852135608},
    };
    Velmora::Logging::LogRecorder log;
    for (const Run& run : runs) {
        const auto bots = BuildBotsData(event, 0, run.seed, log);
        EXPECT_EQ(Counts(bots), run.counts) << run.seed;
        EXPECT_EQ(bots.front().iconSeed, run.firstIconSeed);
        EXPECT_EQ(bots.front().animationSeed, run.firstAnimationSeed);
        EXPECT_EQ(bots.back().iconSeed, run.lastIconSeed);
        EXPECT_EQ(bots.back().animationSeed, run.lastAnimationSeed);
    }
    EXPECT_TRUE(log.lines.empty());
}

TEST(LavaQuestBotsTest, ARunEndsWithTheConfiguredNumberOfBots) {
    Velmora::Logging::LogRecorder log;
    const auto counts = [&](const LavaQuestEventDomainSaveData& event, int32_t stage = 0) {
        return Counts(BuildBotsData(event, stage, 7, log));
    };
    EXPECT_THAT(counts(Event(1, 10, 2, 2, {})), ElementsAre(10, 2));
    EXPECT_THAT(counts(Event(2, 100, 8, 3, {{0.5f, 0.5f}})), ElementsAre(100, 50, AllOf(Ge(3), Le(8))))
        << "the minimum and maximum of the final number may be swapped";
    EXPECT_THAT(counts(Event(3, 20, 4, 4, {})), ElementsAre(20, 20, 20, 4))
        << "without settings for the steps, no bot drops out before the last step";
    EXPECT_THAT(counts(Event(2, -5, 4, 4, {})), ElementsAre(0, 0, 0));
    EXPECT_THAT(counts(Event(0, 20, 4, 4, {})), ElementsAre());
    EXPECT_TRUE(log.lines.empty());
    EXPECT_THAT(counts(Event(3, 40, 30, 30, {{0.5f, 0.9f}})), ElementsAre(40, 36, 33, 30));
    EXPECT_TRUE(log.Has("Warning: [EventBotDropoutSimulator] No feasible bot dropout path for initialCount=40"));

    // After the last stage, the settings of the first one apply again. An empty stage uses those of the next one.
    auto event = Event(1, 30, 4, 4, {});
    event.stageSettings.push_back({});
    event.stageSettings.push_back({.botsAtFinal = {{9, 9}}});
    EXPECT_THAT(counts(event, 0), ElementsAre(30, 4));
    EXPECT_THAT(counts(event, 1), ElementsAre(30, 9));
    EXPECT_THAT(counts(event, 3), ElementsAre(30, 4));
}

TEST(LavaQuestBotsTest, TheNumberOfFallingIconsDependsOnTheSettingsAndTheBotsLeft) {
    Services::Saves::LavaQuestBotsSettingsSaveData settings{.botIconsAmount = 5,
                                                            .botsDropVisualMap = {{1, 9, 2}, {10, 99, 3}}};
    const auto falling = [&](int32_t before, int32_t after) { return CountFallingIcons(settings, before, after); };
    EXPECT_EQ(falling(20, 12), 2) << "if more bots are left than there are icons, botsDropVisualMap applies";
    EXPECT_EQ(falling(40, 12), 3);
    EXPECT_EQ(falling(8, 3), 2);
    EXPECT_EQ(falling(2, 0), 2);
    EXPECT_EQ(falling(2, 1), 1);
    EXPECT_EQ(falling(9, 9), 0);
    settings.botIconsAmount = 0;
    EXPECT_EQ(falling(9, 2), 0);
}

TEST(LavaQuestBotsTest, RemainingBotsKeepTheirIcons) {
    Velmora::Logging::LogRecorder log;
    const auto event = Event(5, 99, 4, 9, {{0.2f, 0.35f}, {0.25f, 0.4f}, {0.25f, 0.45f}, {0.3f, 0.5f}});
    const auto bots = BuildBotsData(event, 0, 12345, log);
    auto before = ChooseIcons(*event.botsSettings, bots, 0, 23);
    ASSERT_EQ(before.size(), 12);
    for (int32_t step = 1; step <= 5; ++step) {
        const auto now = ChooseIcons(*event.botsSettings, bots, step, 23);
        const auto last = bots[static_cast<size_t>(step - 1)].totalAmount,
                   left = bots[static_cast<size_t>(step)].totalAmount;
        ASSERT_EQ(now.size(), std::min(left, 12));
        const auto stay = before.size() - static_cast<size_t>(CountFallingIcons(*event.botsSettings, last, left));
        EXPECT_TRUE(
            std::equal(now.begin(), now.begin() + static_cast<ptrdiff_t>(std::min(stay, now.size())), before.begin()))
            << "step " << step;
        before = now;
    }
    EXPECT_TRUE(ChooseIcons(*event.botsSettings, bots, 2, 0).empty()) << "there are no faces to choose from";
}

}
}
