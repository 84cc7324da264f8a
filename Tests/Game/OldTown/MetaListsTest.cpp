#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game/OldTown/Gallery/MetaGalleryScrollerBuilder.h"
#include "Game/OldTown/Gallery/XpHeightMap.h"
#include "Game/OldTown/Quests/MetaQuestsScrollerController.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::OldTown {
namespace {

using testing::ElementsAre;

TEST(XpHeightMapTest, TheHeightOfXpIsInterpolatedBetweenTheRows) {
    // Each row is 120 high. `y` is the distance from the bottom of the list. 50 XP is at the middle of its row:
    // 120 + 60 = 180. Only 0 XP is at the bottom of its row.
    const XpHeightMap::Row rows[] = {{150, 120}, {100, 120}, {50, 120}, {0, 120}};
    const XpHeightMap map(rows);
    for (const auto& [xp, y] :
         {std::pair(-5, 0.0f), {0, 0}, {25, 90}, {50, 180}, {75, 240}, {100, 300}, {150, 420}, {200, 420}}) {
        EXPECT_FLOAT_EQ(map.GetYByXp(xp), y) << xp;
        EXPECT_FLOAT_EQ(map.GetNormalized(xp), y / 480) << xp;
    }
    EXPECT_EQ(XpHeightMap().GetNormalized(10), 0);
}

TEST(MetaQuestsScrollerConfigTest, TheHeightOfTheListDependsOnItsRows) {
    const MetaQuestsScrollerConfig config;
    EXPECT_EQ(config.CalculateActualHeight(0), 156);
    EXPECT_EQ(config.CalculateActualHeight(3), 528);
    EXPECT_EQ(config.CalculateHeightRemoved(2, 1), 284);
    EXPECT_EQ(config.CalculateHeightRemoved(3, 0), 528);
}

struct ListBuildersTest : testing::Test {
    ListBuildersTest() {
        maps.Initialize();
        state.activeSceneId = "village";
        state.currentXp = 60;
        state.claimedRoadRewards = {50};
        state.scenes = {{.sceneId = "village",
                         .status = SceneStatus::Active,
                         .progress = {1, 3},
                         .objects = {{{"village", "house", 1}, true, false},
                                     {{"village", "house", 2}, false, true},
                                     {{"village", "shop", 1}, false, false}}},
                        {.sceneId = "harbour"}};
    }

    MetaConfig config{.Scenes = {{"village", 0, {{"house", {{1, 5, 50}, {2, 12, 50}}}, {"shop", {{1, 9}}}}},
                                 {"harbour", 100},
                                 {"castle", 40}},
                      .RoadRewards = {{50, {{"coin_reward", 20}}}, {100, {{"booster_hint", 1}, {"booster_undo", 2}}}}};
    MetaConfigMapsProvider maps{config};
    MetaState state;
};

TEST_F(ListBuildersTest, TheQuestsAreTheUnlockedBuildingsThatAreNotBuiltYet) {
    MetaState before = state;
    before.scenes[0].progress.purchased = 0;
    const auto cells = MetaQuestsScrollerBuilder(maps).Build(state.scenes[0], 12, &before);
    ASSERT_EQ(cells.size(), 3u);
    const auto& header = std::get<HeaderCellData>(cells[0]);
    EXPECT_THAT((std::vector{header.prevPurchased, header.purchased, header.total}), ElementsAre(0, 1, 3));
    EXPECT_TRUE(std::holds_alternative<SeparatorCellData>(cells[1]));
    const auto& row = std::get<RowCellData>(cells[2]);
    EXPECT_EQ(row.iconAddress, "Buildings/village_house_2");
    EXPECT_EQ(row.costStars, 12);
    EXPECT_TRUE(row.isAffordable);

    before.activeSceneId = "harbour";
    before.scenes[1].progress.purchased = 3;
    const auto inNewScene = MetaQuestsScrollerBuilder(maps).Build(state.scenes[0], 11, &before);
    EXPECT_EQ(std::get<HeaderCellData>(inNewScene[0]).prevPurchased, 0);
    EXPECT_FALSE(std::get<RowCellData>(inNewScene[2]).isAffordable);
}

TEST_F(ListBuildersTest, TheGalleryListsScenesAndRewardsByTheirXp) {
    const RewardsMapProvider types;
    const auto rows = MetaGalleryScrollerBuilder(maps, types, [](auto) { return "picture"; }).Build(state);
    ASSERT_EQ(rows.size(), 5u);
    EXPECT_EQ(std::get<SceneRowCellData>(rows[0]).sceneId, "village");
    EXPECT_EQ(std::get<SceneRowCellData>(rows[4]).unlockXp, 140) << "100 XP from the village and 40 from the harbour";
    const auto& reached = std::get<RewardRowCellData>(rows[1]);
    EXPECT_TRUE(reached.claimed && reached.available);
    // A reward that needs as much XP as a scene is listed after the scene.
    EXPECT_TRUE(std::get<SceneRowCellData>(rows[2]).locked);
    const auto& ahead = std::get<RewardRowCellData>(rows[3]);
    EXPECT_FALSE(ahead.claimed || ahead.available);
    EXPECT_EQ(ahead.rewards[1].type, Services::Rewards::RewardType::Undo);
    EXPECT_EQ(ahead.rewards[1].amount, 2);
}

}
}
