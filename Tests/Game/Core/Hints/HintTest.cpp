/*
 * Checks hints, the weights and lists of possible moves, and whether an undo brings back the state
 * before a move. Most tests build a TestTable from a text layout, play commands on it and compare
 * the answers as text. Weights and moves are read from the actions tree of the table's controller.
 * The random round trip works without a table: it sets up the world and its systems itself, runs
 * them until no events are left and undoes the moves in reverse order.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game/Core/Hints/DebugAnalyzer.h"
#include "Game/Core/Simulation/Moves.h"
#include "Game/Core/Simulation/PossibleMovesSystem.h"
#include "Game/Core/Systems/SystemCreator.h"
#include "Tests/Game/Core/LogRecorder.h"
#include "Tests/Game/Core/SampleLevel.h"
#include "Tests/Game/Core/TestTable.h"

namespace Game::Core {

TEST(HintTest, TheBestMoveIsSuggested) {
    struct Case {
        const char* layout;
        const char* hint;
    };
    // The last card of a pile is its top, so from the waste "a1 a2" the hint takes a2. Cards that
    // move together are named by their lowest card: in the second case "a2 > home0" also stands
    // for the a3 on top of it.
    const Case cases[] = {
        {"stock b1 b2 | waste a1 | home | stack ?A a2 | stack ?B b3", "hint a1 > stack0"},
        {"stock B | waste | home A a1 | stack a2 a3 | stack a4 | stack b1", "hint a2 > home0"},
        {"stock | waste | home A=2 | stack ?B b1", "lost: no possible move, no hint"},
        {"stock | waste a1 a2 | home A=5 | stack B", "hint a2 > home0"},
    };
    for (const Case& c : cases) {
        TestTable table(c.layout);
        // A hint only shows a move, so the layout is kept here and must be the same after the
        // command.
        const std::string before = table.Layout();
        EXPECT_EQ(table.Play("hint"), c.hint) << c.layout;
        EXPECT_EQ(table.Layout(), before);
    }
}

TEST(HintTest, ALostLevelIsDetectedAfterAHintShowedTheWinningMove) {
    TestTable table("stock | waste | home B b1 | stack b2");
    EXPECT_EQ(table.Play("hint"), "hint b2 > home0");
    // The joker covers the last card, so no move is left.
    EXPECT_EQ(table.Play("joker > stack0"), "lost: no possible move");
}

// With two fingers, a player can drop a card while an undo is being processed.
TEST(HintTest, TheNextMoveIsFoundAfterAnUndoAndAMoveInTheSamePass) {
    TestTable table("stock | waste | home A | stack a1 | stack a2 | stack B");
    // Post leaves the undo waiting, and the next Play handles it together with its own move.
    // Nothing has been played yet, so the answer reports both a refused undo and a placed a1. The
    // hint that follows must already count a1 as being at home.
    table.Post(CardEvent::OnUseUndo, {});
    EXPECT_EQ(table.Play("a1 > home0"), "nothing to undo, placed a1");
    EXPECT_EQ(table.Play("hint"), "hint a2 > home0");
}

TEST(HintTest, RestoringTheStockIsDetectedAsTheOnlyMove) {
    // b1 lies on a1 in the waste and fits nowhere, and the stock is empty, so restoring is the one
    // move left. Once it is done, the same question must be answered with false.
    TestTable table("stock | waste a1 b1 | home A=3 | stack B | stack C");
    EXPECT_TRUE(table.IsOnlyRestoreStockAvailable());
    table.Play("restore");
    EXPECT_FALSE(table.IsOnlyRestoreStockAvailable());
}

// Deals the sample level with a seed. Shuffle gives back a fault if it fails, so a false result
// means that the deal was made.
static Levels::LevelDto SampleDeal(int32_t seed) {
    auto level = std::get<Levels::LevelDto>(Levels::LevelDataHandler::Convert(Levels::MakeSampleLevel()));
    EXPECT_FALSE(Levels::LevelDataHandler::Shuffle(level, seed, 10, Levels::LevelDataHandler::CategoryPairs::AnyPlace));
    return level;
}

// The weights of the first moves, with a search depth of four moves. An independent program calculated the expected
// numbers from the rules.
TEST(HintTest, TheWeightOfAMoveIncludesTheMovesAfterIt) {
    // The weights stand in the order of the root's sub nodes, so the test also fails if the same
    // first moves are listed in another order.
    const std::pair<int32_t, std::vector<int32_t>> cases[] = {
        {1, {1372, 2968, 193, 185, 740, 1}},
        {27, {1892, 1892, 12920, 481, 581, 675, 2324, 2324, 5108, 5108, 1}},
    };
    for (const auto& [seed, weights] : cases) {
        TestTable table(SampleDeal(seed), {});
        table.Play("hint");
        const auto& tree = table.Controller().ActionsTree().MoveTree();
        std::vector<int32_t> found;
        // Node 0 is the root. Its subNodes hold indexes into the same tree, so reading a first
        // move takes two lookups.
        for (uint16_t i = 0; i < tree[uint16_t{0}].subNodes.amount; ++i) {
            found.push_back(tree[tree[uint16_t{0}].subNodes[i]].data.weight);
        }
        EXPECT_EQ(found, weights) << "seed " << seed;
    }
}

TEST(HintTest, TheWeightsOfMovesCanBeLogged) {
    // The recorder is declared before the table and is therefore destroyed after it, which keeps
    // the table's pointer to the log valid.
    LogRecorder recorder;
    TestTable table("stock | waste | home A | stack a1 | stack a2", {.log = &recorder.log});
    table.Play("hint");
    const ActionsTreeController& actions = table.Controller().ActionsTree();
    DebugAnalyzer::AnalyzeSimulationResults(actions.MoveTree(), actions.Copy());
    // The analysis arrives as one message with line breaks in it, not as one message for each
    // move.
    ASSERT_EQ(recorder.lines.size(), 1u);
    // The Russian text names the placing of a card in the home, then the depth, the weight and the
    // card. Here a1 goes from stack 0 to home 0 as a first move, at depth 1.
    EXPECT_THAT(recorder.lines.front(),
                testing::HasSubstr("\n  ├─ Размещение карты в дом | Глубина: 1 | Вес: 384 | Карта: a1 1 | "
                                   "PlayStack - 0 → Home - 0\n"));
    EXPECT_EQ(DebugAnalyzer::FormatMoveData(actions.PossibleMoves().front(), actions.Copy()),
              "Размещение карты в дом | Приоритет 0 | Карта: a1 1 | PlayStack - 0 → Home - 0");
}

// Writes the possible moves of a layout in the order of the controller's list, for example
// "a1>home1 b1deal". No command is played first, so these are the moves of the layout as it was
// built.
static std::string ListMoves(const char* layout, std::vector<BoosterType> boosters = {}) {
    TestTable table(layout, {.boosters = std::move(boosters)});
    const LogicWorld& world = table.World();
    std::string text;
    for (const MoveData& move : table.Controller().ActionsTree().PossibleMoves()) {
        const ContainerEntity& target = world.containerEntities[move.targetContainerID];
        // The value of moveType is the index here, so these texts must stay in the order of that
        // enum.
        static constexpr const char* kinds[] = {">stack", ">home", "deal", "restore"};
        text += (text.empty() ? "" : " ") + world.cardMap.IdOf(move.cardID) + kinds[static_cast<int>(move.moveType)];
        // A container number is added just for moves to a stack or to the home. The comparison
        // relies on these two kinds having the lowest values in the enum.
        if (move.moveType <= MoveType::PlaceToHome) {
            text += std::to_string(target.containerIdx);
        }
    }
    return text;
}

TEST(PossibleMovesTest, OnlyUsefulMovesAreListed) {
    struct Case {
        const char* rule;
        const char* layout;
        const char* moves;
    };
    // In the first case a1 is the top of the waste and fits on home1 and stack0, while b2 below it
    // is not listed. In the case with the next word of an ordered category, home0 holds a1=1 and
    // waits for a2=2. That makes the stock useful, but the move is named after its top card c2.
    const Case cases[] = {
        {"moves from the waste come first, a card's move home comes before its move to a stack, the stock comes last",
         "stock b1 | waste b2 a1 | home | home A=3 | stack a2 | stack B", "a1>home1 a1>stack0 a2>home1 B>home0 b1deal"},
        {"the movable cards of a stack are listed as one move, not one by one",
         "stock A | waste | home | stack ?b1 b2 a1 a2 | stack a3 | stack B", "a1>stack1 a3>stack0 B>home0 Adeal"},
        {"an empty stock can be restored; the move names the bottom card of the waste",
         "stock | waste a1 b1 | home A | stack B", "a1restore"},
        {"the stock is not listed if none of its cards fits anywhere",
         "stock b2 | waste b1 | home A=2 | stack B | stack a1!Y1", ""},
        {"a joker can be moved to every stack except locked ones",
         "stock A B | waste | home | stack a1 @ | stack b1!Y1 | stack b2", "_joker_3>stack2 b2>stack0 Bdeal"},
        {"the stock is listed if it contains the next word of an ordered category",
         "stock c1=5 a2=2 c2=4 | waste | home A a1=1 | home B=2 | stack C | stack D", "c2deal"},
        {"the stock is not listed if it only contains a later word of an ordered category",
         "stock a3=3 b1 | waste | home A=3 a1=1 | stack B | stack D", ""},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(ListMoves(c.layout), c.moves) << c.rule;
    }
}

TEST(PossibleMovesTest, BoostersAreListedWhileTheyAreAvailable) {
    // The same layout is listed with and without the magnet as an available booster. The + on the
    // waste gives a move just in the first list; the other moves stay the same.
    const char* layout = "stock A a2 | waste + | home | stack a1 | stack B";
    EXPECT_EQ(ListMoves(layout, {BoosterType::Magnet}), "_magnet_>stack0 B>home0 a2deal");
    EXPECT_EQ(ListMoves(layout), "B>home0 a2deal");
}

// Makes random moves in sample levels and then undoes them all.
TEST(RoundTripTest, UndoRestoresTheExactState) {
    Levels::SampleLevelShape shape{.categories = 5, .wordsInCategory = 4, .homeSlots = 3, .columns = {2, 3, 4, 5}};
    for (int32_t seed = 0; seed < 30; ++seed) {
        // Category 0 gets ordered words and category 1 a word in two halves. With the locker added
        // below, the undo has to bring back more than the places of plain cards.
        Levels::Level file = MakeSampleLevel(shape);
        for (int i = 0; i < 4; ++i) {
            file.categories[0].wordsData[i].order = i + 1;
        }
        for (int half = 0; half < 2; ++half) {
            file.categories[1].wordsData[half].puzzleId = 1;
        }
        file.puzzleCards.push_back({.puzzleId = 1, .wordId = "whole"});
        Levels::LevelDto level = std::get<Levels::LevelDto>(Levels::LevelDataHandler::Convert(file));
        ASSERT_FALSE(Levels::LevelDataHandler::Shuffle(level, seed, 10, Levels::LevelDataHandler::CategoryPairs::AnyPlace));
        // Lockers and keys are given by container and position, so they are applied after the
        // shuffle has decided which cards lie there.
        ASSERT_TRUE(Levels::LevelDataHandler::ApplyLockers(
            level, {.lockers = {
                        {.lockerType = 1, .locker = {1, 1, 2}, .keys = {{.keyCount = 1, .position = 1, .container = 3}}}}}));

        const LogicDataContext context{.levelData = &level};
        LogicWorld world(context, true, 5);
        SimulationWorld simulationWorld;
        SystemList systems = SystemCreator::CreateTreeSimulationLogicSystems(world, context);
        // This system comes last, so in each pass it lists the moves after the other systems have
        // handled their events.
        systems.push_back(std::make_unique<PossibleMovesSystem>(world, simulationWorld, context));
        for (const auto& system : systems) {
            system->Initialize();
        }
        // Handling an event can raise new ones, so the passes are repeated until the queues stay
        // empty. The body runs at least once, even if no event is waiting.
        const auto settle = [&] {
            do {
                for (const auto& system : systems) {
                    system->ProcessQueue();
                }
                world.CleanSwapEventQueues();
            } while (!world.IsEventQueueSwapEmpty());
        };
        // Fills the list of moves for the fresh deal. Without it the loop below would have nothing
        // to choose from.
        settle();

        Levels::EmbeddedRandom random(seed);
        std::vector<DebugAnalyzer::WorldSnapshot> history;
        // Dealing and restoring the stock can go on without end, so the number of moves is limited
        // to 100.
        while (history.size() < 100 && !simulationWorld.moveDataList.empty()) {
            const auto count = static_cast<int32_t>(simulationWorld.moveDataList.size());
            // The move is copied, because settle() renews the list from which it is taken.
            const MoveData move = simulationWorld.moveDataList[random.Next(count)];
            // The snapshot is taken before the move is made, so it describes the state that
            // undoing this move must bring back.
            history.push_back(DebugAnalyzer::CaptureSnapshot(world));
            history.back().move = move;
            ExecuteMove(world, move);
            settle();
        }
        // A seed that ends after a few moves would hardly test the undo, so at least six are
        // required.
        EXPECT_GT(history.size(), 5u);
        // Undo takes back the latest move first, so the snapshots are used from the end of the
        // history. Stopping at the first difference names the seed and avoids errors that merely
        // follow from it.
        for (; !history.empty(); history.pop_back()) {
            world.cardSwapEventQueue.Add(CardEvent::OnUseUndoRequest);
            settle();
            ASSERT_EQ(DebugAnalyzer::VerifyRoundTrip(world, history.back()), 0) << "seed " << seed;
        }
    }
}

TEST(RoundTripTest, DifferencesAfterAnUndoAreLogged) {
    LogRecorder recorder;
    TestTable table("stock | waste | home A | stack a1 | stack", {.log = &recorder.log});
    DebugAnalyzer::WorldSnapshot before = DebugAnalyzer::CaptureSnapshot(table.World());
    // Just the card and the kind of move are set. That is why the expected text shows "src=0
    // dst=0" although a1 starts in container 3.
    before.move = {.cardID = table.Card("a1"), .moveType = MoveType::PlaceToHome};
    // Imitates a faulty undo that returns a1 to the wrong stack.
    table.Play("a1 > stack1");
    const int differences = DebugAnalyzer::VerifyRoundTrip(table.World(), before);

    // Each difference is logged as one message, so the returned count must match the recorder.
    EXPECT_EQ(differences, static_cast<int>(recorder.lines.size()));
    ASSERT_GT(differences, 0);
    // Containers are numbered through all piles: the stock is 0, the waste 1, the home slot 2 and
    // the two stacks 3 and 4. The move of a1 from the first stack to the second therefore appears
    // as 3 and 4.
    EXPECT_EQ(recorder.lines.front(),
              "[SimDesync] Execute+Undo of PlaceToHome did NOT restore card #1 (a1).\n"
              "    moved card=a1 src=0 dst=0\n"
              "    ContainerID: before=3 | after=4\n"
              "  (J)=joker; #idx:flags\n"
              "  container #0:\n    before: []\n    after:  []\n"
              "  container #3:\n    before: [a1#1:80]\n    after:  []\n"
              "  container #4:\n    before: []\n    after:  [a1#1:80]");
}

}
