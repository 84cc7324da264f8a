#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "Game/LiveOps/Digging/Ground/DiggingRules.h"
#include "Game/LiveOps/Digging/Screen/SandVariants.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Modules/Assets/AssetType.h"

namespace Game::LiveOps::Digging {
namespace {

using Services::Rewards::RewardType;
using testing::ElementsAre;
using enum DiggingCellTapResult;

DiggingStageElement Thing(int32_t col, int32_t row, int32_t cols = 1, int32_t rows = 1) {
    return {.type = std::to_string(cols) + "x" + std::to_string(rows), .col = col, .row = row, .cols = cols, .rows = rows};
}
DiggingStageElement Bonus(const char* kind, int32_t col, int32_t row, float amount) {
    return {.col = col, .row = row, .subType = kind, .amount = amount};
}
DiggingStageHitCount Stone(int32_t col, int32_t row, int32_t hits) {
    DiggingStageHitCount stone;
    stone.col = col, stone.row = row, stone.hits = hits;
    return stone;
}
DiggingStageMole Mole(int32_t col, int32_t row, const char* orientation = "horizontal") {
    DiggingStageMole mole;
    mole.col = col, mole.row = row, mole.orientation = orientation;
    return mole;
}

TEST(DiggingGroundTest, RewardsAreKnownByAnyOfTheirNames) {
    for (const char* name : {"Spades", "spades", "digging_token", "DiggingToken", "DiggingTokens"}) {
        EXPECT_EQ(ResolveReward(name), RewardType::DiggingTokens) << name;
    }
    for (const char* name : {"infinite_lives", "Infinite Lives", "INFINITE-LIVES"}) {
        EXPECT_EQ(ResolveReward(name), RewardType::InfiniteLives) << name;
    }
    for (const char* name : {"", "Gems", "None"}) EXPECT_FALSE(ResolveReward(name)) << name;
}

TEST(DiggingGroundTest, AStageIsBuiltWithoutItsInvalidParts) {
    const auto state = BuildDiggingStage(
        {.gridSize = 5,
         .elements = {Thing(0, 0, 2, 1), Bonus("Coins", 1, 0, 9), Bonus("Coins", 3, 0, 2.5f), Bonus("spades", 3, 0, 1),
                      Bonus("Gems", 4, 0, 0.5f), Bonus("infinite_lives", 0, 1, 1.5f), Thing(4, 4, 2, 1), Thing(1, 1, -1, -1),
                      Thing(2, 2, 2'000'000'000, 2)},
         .unbreakable = {{0, 4}, {7, 7}},
         .hitCounts = {Stone(0, 4, 3), Stone(1, 4, 0), Stone(2, 4, 3), Stone(-1, 2, 2)},
         .moles = {Mole(0, 4), Mole(3, 3, "Vertical"), Mole(4, 3, "vertical")}},
        2, 0);
    ASSERT_TRUE(state);
    ASSERT_EQ(state->hiddenObjects.size(), 1u) << "objects that reach beyond the edge, or have no size, are left out";
    EXPECT_THAT(state->hiddenObjects[0].cellIndices, ElementsAre(0, 1));
    std::vector<std::string> bonuses;
    for (const auto& bonus : state->bonuses) {
        bonuses.push_back(*bonus.subType + " " + std::to_string(bonus.amount) + " " + std::to_string(bonus.durationSeconds));
    }
    EXPECT_THAT(bonuses, ElementsAre("Coins 2 0", "Gems 1 0", "InfiniteLives 1 5400"));
    EXPECT_THAT(std::vector(state->cellDurability.begin() + 20, state->cellDurability.end()), ElementsAre(0, 1, 3, 1, 1));
    ASSERT_EQ(state->moles.size(), 2u) << "a mole in an unbreakable cell is left out";
    EXPECT_EQ(state->moles[0].orientation, 0);
    EXPECT_EQ(state->moles[1].orientation, 1);
    for (const int32_t size : {-1, 0, 65, 2'000'000'000}) EXPECT_FALSE(BuildDiggingStage({.gridSize = size}, 0, 0)) << size;
}

DiggingCellTap Dig(DiggingStageState& state, std::initializer_list<int32_t> cells) {
    DiggingCellTap last;
    for (const int32_t cell : cells) last = DigCell(state, cell);
    return last;
}

TEST(DiggingGroundTest, AnObjectUnderStoneIsFoundAfterSeveralStrokes) {
    auto state = BuildDiggingStage(
        {.gridSize = 3, .elements = {Thing(0, 0, 2, 1), Bonus("Hint", 2, 2, 1)}, .hitCounts = {Stone(1, 0, 3)}}, 0, 0);
    EXPECT_EQ(FindGoalToShow(*state)->cell, 0);
    EXPECT_EQ(Dig(*state, {0}).result, Opened);
    EXPECT_EQ(FindGoalToShow(*state)->cell, 1);
    EXPECT_FALSE(CanDig(*state, 0, 0));
    EXPECT_FALSE(CanDig(*state, 3, 0));
    EXPECT_EQ(Dig(*state, {1}).result, Damaged);
    EXPECT_EQ(Dig(*state, {1}).result, Damaged);
    EXPECT_EQ(Dig(*state, {8}).result, BonusCollected);
    EXPECT_FALSE(IsAllFound(*state));
    EXPECT_EQ(Dig(*state, {1}).result, ObjectFound);
    EXPECT_TRUE(IsAllFound(*state));
}

TEST(DiggingGroundTest, AMoleOpensItsLineAndActivatesOtherMoles) {
    auto state = BuildDiggingStage({.gridSize = 6,
                                    .elements = {Thing(5, 4), Bonus("Coins", 3, 0, 5)},
                                    .unbreakable = {{0, 4}},
                                    .hitCounts = {Stone(4, 4, 2)},
                                    .moles = {Mole(2, 4), Mole(3, 4, "vertical")}},
                                   0, 0);
    const auto tap = Dig(*state, {26});
    EXPECT_EQ(tap.result, MoleActivated);
    ASSERT_EQ(tap.moles.size(), 2u);
    EXPECT_THAT(tap.moles[0].affectedCells, ElementsAre(25, 27, 28, 29)) << "the line ends at the rock";
    EXPECT_THAT(tap.moles[0].openedCells, ElementsAre(25, 27, 29));
    EXPECT_THAT(tap.moles[0].foundHiddenObjects, ElementsAre(0u));
    EXPECT_EQ(state->cellDurability[28], 1);
    EXPECT_THAT(tap.moles[1].openedCells, ElementsAre(21, 15, 9, 3, 33));
    EXPECT_THAT(tap.AllBonuses(), ElementsAre(0u));
}

TEST(DiggingGroundTest, AStageAlwaysHasTheSameSandPicturesAndTheyVaryInEachLine) {
    auto state = *BuildDiggingStage({.gridSize = 4}, 0, 0);
    EXPECT_THAT(ComputeVariantIndices(state, 3), ElementsAre(2, 1, 0, 2, 1, 0, 2, 1, 0, 2, 1, 0, 2, 1, 0, 2));
    EXPECT_THAT(ComputeVariantIndices(state, 1), testing::Each(0));
    // One cell is rock and one is stone. The other cells of their lines must still vary.
    state = *BuildDiggingStage({.gridSize = 3, .unbreakable = {{}}, .hitCounts = {Stone(1, 1, 2)}}, 1, 0);
    EXPECT_THAT(ComputeVariantIndices(state, 3), ElementsAre(0, 1, 0, 2, 2, 1, 0, 0, 1));
    for (int32_t stage = 0; stage < 8; ++stage) {
        for (int32_t size = 2; size < 7; ++size) {
            state = *BuildDiggingStage({.gridSize = size}, stage, 0);
            const auto looks = ComputeVariantIndices(state, 3);
            for (int32_t line = 0; line < size; ++line) {
                std::set<int32_t> row, column;
                for (int32_t i = 0; i < size; ++i) {
                    row.insert(looks[state.Index(i, line)]);
                    column.insert(looks[state.Index(line, i)]);
                }
                EXPECT_TRUE(row.size() > 1 && column.size() > 1) << "stage " << stage << ", line " << line << " of " << size;
            }
        }
    }
}

// Objects of the same shape take the slots for this shape in order.
TEST(DiggingGroundTest, EachHiddenObjectHasItsOwnSlotInTheGoalArea) {
    const DiggingGoalLayoutEntry layout{.slots = {{"2x1", {1, 0}}, {"1x1", {2, 0}}, {"2x1", {3, 0}}}};
    using enum Services::Saves::DiggingShapeType;
    EXPECT_EQ(layout.SlotOf(TwoByOne, 1)->position.x, 3);
    EXPECT_EQ(layout.SlotOf(TwoByOne, 2), nullptr);

    DiggingDynamicAsset shipped;
    Velmora::Assets::Detail::ReadRecord("Assets/Backend/Bundles/digging_beach/catalog.json",
                                        Engine::DescribeRecord<DiggingDynamicAsset>(), &shipped);
    for (const auto& entry : shipped.goalLayouts.entries) {
        SCOPED_TRACE(entry.stageNumber);
        const auto& stage = shipped.stageLibrary.stages.at(static_cast<size_t>(entry.stageNumber - 1));
        std::map<std::string, size_t> taken;
        size_t things = 0;
        for (const auto& element : stage.elements) {
            if (element.IsBonus()) continue;
            ++things;
            const auto* slot = entry.SlotOf(Services::Saves::ParseDiggingShape(element.type), taken[element.type]++);
            ASSERT_TRUE(slot) << element.type;
            EXPECT_LT(std::abs(slot->position.x) + slot->size.x / 2, entry.useWideGoalArea ? 460 : 330);
        }
        EXPECT_EQ(entry.slots.size(), things);
    }
    EXPECT_EQ(shipped.goalLayouts.entries.size(), shipped.stageLibrary.stages.size());
}

// In the player's first event, everything is where the stage defines it. In later events, the objects, bonuses and
// moles have random places.
TEST(DiggingGroundTest, EachShippedStageCanBeCompleted) {
    DiggingDynamicAsset shipped;
    Velmora::Assets::Detail::ReadRecord("Assets/Backend/Bundles/digging_beach/catalog.json",
                                        Engine::DescribeRecord<DiggingDynamicAsset>(), &shipped);
    const auto& stages = shipped.stageLibrary.stages;
    EXPECT_EQ(stages.size(), 8u);
    for (size_t i = 0; i < stages.size(); ++i) {
        const auto& stage = stages[i];
        for (int32_t launch = 1; launch < 40; ++launch) {
            const auto index = static_cast<int32_t>(i);
            const int32_t seed = launch == 1 ? 0 : MixDiggingSeed(77, launch, index);
            auto state = BuildDiggingStage(stage, index, seed);
            ASSERT_TRUE(state);
            EXPECT_EQ(state->hiddenObjects.size() + state->bonuses.size(), stage.elements.size()) << "stage " << i + 1;
            EXPECT_EQ(state->moles.size(), stage.moles.size());
            int taps = 0;
            for (int32_t cell = 0; cell < state->width * state->height;) {
                if (CanDig(*state, cell % state->width, cell / state->width)) {
                    DigCell(*state, cell);
                    ++taps;
                } else {
                    ++cell;
                }
            }
            EXPECT_TRUE(IsAllFound(*state)) << "stage " << i + 1 << ", event " << launch;
            EXPECT_TRUE(std::ranges::all_of(state->bonuses, &DiggingPlacedBonus::isCollected));
            EXPECT_LT(taps, 45);
        }
    }
}

}
}
