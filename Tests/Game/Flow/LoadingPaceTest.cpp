#include "Game/Flow/LoadingPace.h"

#include <gtest/gtest.h>

namespace Game::Flow {
namespace {

TEST(LoadingPaceTest, TheBarPausesAtCheckpointsAndTakesTheGivenTime) {
    std::minstd_rand random;
    for (int run = 0; run < 200; ++run) {
        const auto way = LoadingPace().Plan(2.5f, 100, random);
        ASSERT_EQ(way.size(), 4u);
        float seconds = 0;
        for (const auto& stretch : way) seconds += stretch.seconds + stretch.rest;
        EXPECT_NEAR(seconds, 2.5f, 1e-3f);
        const std::pair<float, float> places[] = {{15, 35}, {40, 60}, {65, 85}, {100, 100}};
        for (size_t i = 0; i < way.size(); ++i) {
            EXPECT_GE(way[i].toPercent, places[i].first);
            EXPECT_LE(way[i].toPercent, places[i].second);
            EXPECT_NEAR(LoadingPace::Ease(0, i, way.size()), 0, 1e-6f);
            EXPECT_NEAR(LoadingPace::Ease(1, i, way.size()), 1, 1e-6f);
        }
        EXPECT_GE(way[1].toPercent, way[0].toPercent + 10);
    }
    LoadingPace straight;
    straight.checkpointPercents.clear();
    EXPECT_EQ(straight.Plan(1, 80, random).size(), 1u);
}

}
}
