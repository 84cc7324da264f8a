/*
 * Checks the automatic play that judges deals and the search for a deal that suits a level.
 * SimulationController plays a dealt level to its end with one strategy and reports the result and
 * the steps. LevelSimulationRunner shuffles with one seed after another until a deal fits, and
 * leaves the level in the deal it reports. Fixed seeds make each result repeatable.
 */
#include "Game/Core/Simulation/LevelSimulationRunner.h"

#include <gtest/gtest.h>

#include "Game/Core/Simulation/SimulationHelper.h"
#include "Tests/Game/Core/SampleLevel.h"
#include "Tests/Game/Core/TestTable.h"

namespace Game::Core {

using namespace Levels;

static LevelDto SampleDeal(const SampleLevelShape& shape = {}) {
    return std::get<LevelDto>(LevelDataHandler::Convert(MakeSampleLevel(shape)));
}

// The simulation decides which deal a player gets, so its results must not change. An independent program calculated
// the expected numbers from the rules.
TEST(SimulationTest, ADealIsAlwaysPlayedTheSameWay) {
    struct Case {
        SampleLevelShape shape;
        StrategyType strategy;
        int won;
        int stepsOfAll;
        std::vector<int> firstSteps;
    };
    const SampleLevelShape small{.categories = 6, .wordsInCategory = 3, .homeSlots = 2, .columns = {1, 3, 5, 5, 6}};
    // The steps of lost games count in the sum as well, so a change in how a lost game is played
    // is noticed even if the number of wins stays the same.
    const Case cases[] = {
        {{}, StrategyType::Priority, 212, 29154, {107, 104, 101, 100, 69, 99}},
        {{}, StrategyType::Equality, 209, 29328, {108, 125, 101, 102, 69, 102}},
        {small, StrategyType::Priority, 290, 9165, {33, 10, 32, 31, 30, 31}},
        {small, StrategyType::Equality, 290, 10163, {38, 10, 33, 35, 33, 36}},
    };
    for (const Case& c : cases) {
        LevelDto level = SampleDeal(c.shape);
        const LogicDataContext context{.levelData = &level};
        // The controller sees the level through the context, and the level is shuffled in place.
        // One controller can therefore play all deals, but it needs a Reset before each game.
        SimulationController controller(context);
        int won = 0;
        int stepsOfAll = 0;
        std::vector<int> firstSteps;
        for (int32_t seed = 1; seed <= 300; ++seed) {
            ASSERT_FALSE(LevelDataHandler::Shuffle(level, seed, 10, LevelDataHandler::CategoryPairs::AnyPlace));
            // The controller chooses the strategy itself and switches with each game, Priority
            // first. Both games must be played for each seed, even though a case counts just one
            // of them, or the order would shift.
            for (StrategyType strategy : {StrategyType::Priority, StrategyType::Equality}) {
                controller.Reset();
                const SimulationResult result = controller.TryToWinLevel();
                ASSERT_EQ(result.strategyType, strategy);
                if (strategy == c.strategy) {
                    won += result.isWon;
                    stepsOfAll += result.stepsAmount;
                    if (firstSteps.size() < c.firstSteps.size()) {
                        firstSteps.push_back(result.stepsAmount);
                    }
                }
            }
        }
        EXPECT_EQ(won, c.won);
        EXPECT_EQ(stepsOfAll, c.stepsOfAll);
        EXPECT_EQ(firstSteps, c.firstSteps);
    }
}

// The magnet is available when its move is listed, but gone when the move is made. Listing the move calls
// GetMagnetSearchSequence.
struct FickleBoosterService : IStarterBoosterService {
    // It is mutable because the const method GetMagnetSearchSequence has to change it.
    mutable bool isGone = false;

    bool IsAnyBoosterAvailable(int32_t) const override { return true; }
    bool IsBoosterAvailable(BoosterType type, int32_t) const override { return type == BoosterType::Magnet && !isGone; }
    const MagnetSearchSequence* GetMagnetSearchSequence(int32_t) const override {
        isGone = true;
        return nullptr;
    }
    bool ShouldSpendMoveOnBooster() const override { return true; }
};

TEST(SimulationTest, ASimulationEndsIfTheRulesRefuseAListedMove) {
    const LevelDto level = ReadLevel("stock | waste + | stack ?a2 ?A a1");
    FickleBoosterService boosters;
    const LogicDataContext context{.levelData = &level, .currentLevel = 1, .starterBoosterService = &boosters};
    const SimulationResult result = SimulationController(context).TryToWinLevel();
    // Shows that the magnet was really asked for. Otherwise the game could be lost for another
    // reason and the test would still pass.
    EXPECT_TRUE(boosters.isGone);
    EXPECT_FALSE(result.isWon);
}

TEST(SimulationTest, ADealFitsIfItsStepsAreCloseToTheMovesLimit) {
    struct Case {
        int levelSteps;
        int steps;
        bool isStableMoves;
        float accuracy;
        bool fits;
    };
    // The accuracy is the width of the whole range in percent, half of it on each side. For 40
    // steps, 25 percent is 10, so 35 to 45 fit. For 30 steps the half is 3.75, and 26 still fits
    // while 25 does not. With an accuracy of 0, without stable moves or with a limit of -1, any
    // number of steps fits.
    const Case cases[] = {{40, 35, true, 25, true},  {40, 45, true, 25, true},  {40, 34, true, 25, false},
                          {40, 46, true, 25, false}, {30, 26, true, 25, true},  {30, 25, true, 25, false},
                          {40, 99, true, 0, true},   {40, 99, false, 25, true}, {-1, 99, true, 25, true}};
    for (const Case& c : cases) {
        EXPECT_EQ(SimulationHelper::IsWithinPercentRange(c.levelSteps, c.steps, c.isStableMoves, c.accuracy), c.fits)
            << c.levelSteps << " " << c.steps;
    }
}

// The lambda keeps its own counter, so attempt 1 uses seed 1, attempt 2 uses seed 2 and so on.
// That is why the seed and the attempts are equal in the outcomes below.
static std::function<int32_t()> CountFrom(int32_t seed) {
    return [seed]() mutable { return seed++; };
}

TEST(LevelSimulationRunnerTest, ADealIsFoundForEachStrategy) {
    struct Case {
        const char* name;
        int movesLimit;
        int accuracy;
        PaywallStrategyType strategy;
        SimulationOutcome outcome;
    };
    using enum PaywallStrategyType;
    // The third case matches the steps in the first test: seeds 1 and 2 take 107 and 104 steps
    // with Priority, which is too far from 101, and seed 3 takes exactly 101. In the fourth case
    // no deal comes near 1 step, so the search gives up after 100 attempts.
    const Case cases[] = {
        {"any deal that can be won", 100, 0, None, {1, StrategyType::Priority, 1, false}},
        {"an unlimited level takes the first deal that can be won", -1, 20, None, {1, StrategyType::Priority, 1, false}},
        {"a deal that takes 101 moves", 101, 1, None, {3, StrategyType::Priority, 3, false}},
        {"if no deal fits, the last one that can be won", 1, 1, None, {100, StrategyType::None, 100, true}},
        {"the player gets stuck late", 115, 0, NoPossibleMoves, {11, StrategyType::Equality, 11, false}},
    };
    for (const Case& c : cases) {
        LevelDto level = SampleDeal();
        level.gameplay.movesLimit = c.movesLimit;
        level.gameplay.accuracy = c.accuracy;
        const LogicDataContext context{.levelData = &level};
        int lockersApplied = 0;
        const auto found =
            LevelSimulationRunner(CountFrom(1)).Run(level, context, c.strategy, [&](LevelDto&) { ++lockersApplied; });
        const SimulationOutcome outcome = std::get<SimulationOutcome>(found);
        EXPECT_EQ(outcome.seed, c.outcome.seed) << c.name;
        EXPECT_EQ(outcome.strategyType, c.outcome.strategyType) << c.name;
        EXPECT_EQ(outcome.attempts, c.outcome.attempts) << c.name;
        EXPECT_EQ(outcome.reachedMaxAttempts, c.outcome.reachedMaxAttempts) << c.name;
        // Lockers are applied once for each attempt. If the attempts run out, the chosen deal is
        // made once more, so the count is 100 + 1 = 101.
        EXPECT_EQ(lockersApplied, outcome.attempts + outcome.reachedMaxAttempts) << c.name;

        // The seed alone must be enough to repeat the deal, so a fresh level is shuffled with it
        // and compared card by card. The pairs have to match the strategy, because the same seed
        // gives another deal with the other setting.
        LevelDto dealtAgain = SampleDeal();
        (void)LevelSimulationRunner::ShuffleLevelWithSeed(
            dealtAgain, outcome.seed,
            c.strategy == None ? LevelDataHandler::CategoryPairs::AnyPlace : LevelDataHandler::CategoryPairs::AtTheBottom);
        EXPECT_TRUE(std::ranges::equal(level.layout.allCards, dealtAgain.layout.allCards, {}, &CardDto::positionInContainer,
                                       &CardDto::positionInContainer))
            << c.name;
        EXPECT_EQ(level.gameplay.levelType, dealtAgain.gameplay.levelType);
    }
}

TEST(LevelSimulationRunnerTest, ALevelThatCannotBeDealtGivesAFault) {
    // Two stacks are too few for this strategy, which puts pairs at the bottom and so needs three.
    // The fault from the shuffle must reach the caller instead of an outcome.
    LevelDto level = SampleDeal({.columns = {4, 5}});
    const LogicDataContext context{.levelData = &level};
    EXPECT_TRUE(std::holds_alternative<LevelFault>(
        LevelSimulationRunner().Run(level, context, PaywallStrategyType::NoPossibleMoves, {})));
}

}
