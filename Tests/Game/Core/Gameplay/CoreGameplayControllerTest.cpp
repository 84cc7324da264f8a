#include "Game/Core/Gameplay/CoreGameplayController.h"

#include <gtest/gtest.h>

#include "Game/Core/Levels/LevelStateHandler.h"
#include "Tests/Game/Core/LogRecorder.h"
#include "Tests/Game/Core/TestTable.h"

namespace Game::Core {

TEST(SavedLevelTest, ARestoredLevelPlaysLikeTheOriginal) {
    TestTable::Options options{.movesLimit = 20, .boosters = {BoosterType::Magnet}, .isCascadeEventAvailable = true};
    TestTable table(
        "stock C c1 c2 a_ | waste | home A | home | stack ?a1$ ?a2 b1 | stack ?b2'Y1 a^ | stack a3!Y1 | stack ?B b3",
        options);
    table.Play("deal");
    table.Play("b1 > stack3");
    table.Play("joker > stack3");
    table.Play("a2 > home0");
    table.Controller().SaveOnApplicationPause();

    const Levels::LevelSaveDto saved = table.Saved();
    EXPECT_EQ(saved.playedTime, 42);
    EXPECT_EQ(saved.visualFeedbackShows, 3);
    EXPECT_EQ(saved.paidRestoreCount, 1);
    EXPECT_TRUE(saved.starterBoosters.isMagnetAvailable);
    EXPECT_FALSE(saved.starterBoosters.isHammerAvailable);

    TestTable restored(Levels::LevelStateHandler::ConvertFromSaveDto(saved), options);
    EXPECT_EQ(restored.Layout(), table.Layout());
    EXPECT_EQ(restored.Controller().CurrentStepsCount(), table.Controller().CurrentStepsCount());
    const std::pair<const char*, const char*> moves[] = {
        {"a1 > home0", "placed a1, a1 bonus"},
        {"a^ > stack0", "placed a^, key, opened"},
        {"a_ > stack0", "joined a*"},
        {"@ > stack1", "placed @"},
        {"deal", ""},
        {"deal", ""},
        {"deal", ""},
        {"+ > home0", "placed +, pulled a*"},
    };
    for (const auto& [request, events] : moves) {
        EXPECT_EQ(restored.Play(request), events) << request;
        EXPECT_EQ(table.Play(request), events) << request;
        EXPECT_EQ(restored.Layout(), table.Layout()) << request;
    }
}

TEST(SavedLevelTest, ASavedLevelKeepsItsOutcomeAndItsLoseReason) {
    struct Case {
        GameplayState state;
        bool isFailed;
        Levels::LevelOutcome outcome;
        LoseReason loseReason;
    };
    using Levels::LevelOutcome;
    const Case cases[] = {
        {GameplayState::Lose, false, LevelOutcome::Lost, LoseReason::MovesBlocked},
        {GameplayState::Lose, true, LevelOutcome::Failed, LoseReason::MovesBlocked},
        {GameplayState::WinRequested, false, LevelOutcome::Won, LoseReason::None},
        {GameplayState::Pause, false, LevelOutcome::InProgress, LoseReason::None},
    };
    for (const Case& c : cases) {
        TestTable table("stock | waste | home | stack A");
        table.World().gameState.currentState = c.state;
        table.World().gameState.loseReason = LoseReason::MovesBlocked;
        if (c.isFailed) {
            table.Controller().MarkLevelFailed();
        }
        table.Controller().SaveLevelState(SaveOption::Immediately);
        EXPECT_EQ(table.Saved().levelOutcome, c.outcome);
        EXPECT_EQ(table.Saved().loseReason, c.loseReason);
    }
}

TEST(SavedLevelTest, LevelsWithPositionGapsAndUnknownIdsCanBeLoaded) {
    Levels::LevelDto level = ReadLevel("stock A | waste | home | stack ?a1 ?a2 a3 | stack B");
    for (Levels::CardDto& card : level.layout.allCards) {
        card.positionInContainer *= 3;
    }
    level.layout.allCards.back().categoryID = "nobody";
    level.layout.allCards.front().containerIdx = 99;
    TestTable table(level, {});
    EXPECT_EQ(table.Layout(), "stock | waste | home | stack ?a1 ?a2 a3 | stack B");
}

namespace {

struct FailingSystem : CoreSystem {
    void Initialize() override {}
    void ProcessQueue() override { throw std::runtime_error("broken"); }
};

struct CountingSystem : CoreSystem {
    int& passes;
    int& frames;
    CountingSystem(int& countPasses, int& countFrames) : passes(countPasses), frames(countFrames) {}
    void Initialize() override {}
    void ProcessQueue() override { ++passes; }
    void ProcessFrame() override { ++frames; }
};

struct EndlessSystem : CoreSystem {
    LogicWorld& world;
    explicit EndlessSystem(LogicWorld& logicWorld) : world(logicWorld) {}
    void Initialize() override {}
    void ProcessQueue() override { world.lockerSwapEventQueue.Add(LockerEvent::OnLockerUpdate); }
};

struct Board : IGameplayBoard {
    bool isEndless = false;
    int passes = 0;
    int frames = 0;

    void CreateViewSystems(SystemList& systems, const GameplayWorlds& worlds) override {
        if (isEndless) {
            systems.push_back(std::make_unique<EndlessSystem>(worlds.logicWorld));
        } else {
            systems.push_back(std::make_unique<FailingSystem>());
        }
        systems.push_back(std::make_unique<CountingSystem>(passes, frames));
    }
    void CreateObservableSystems(SystemList&, const GameplayWorlds&) override {}
    void CleanSwapEventQueues() override {}
    bool IsEventQueueEmpty() const override { return true; }
    bool HasPlayingFeedback() const override { return false; }
    int32_t VisualFeedbackShows() const override { return 0; }
    int32_t PlayedTime() const override { return 0; }
    int32_t PaidRestoreCount() const override { return 0; }
    void SetOnlyRestoreStockAvailable(bool) override {}
};

struct Reporter : ICrashReporter {
    std::map<std::string, std::string> keys;
    std::vector<std::string> texts;
    void SetCustomKey(std::string_view key, std::string_view value) override { keys[std::string(key)] = value; }
    void LogException(const std::exception&, std::string_view text) override { texts.emplace_back(text); }
};

}

TEST(CoreGameplayControllerTest, AFailingSystemDoesNotStopTheOthers) {
    LogRecorder recorder;
    const Levels::LevelDto level = ReadLevel("stock | waste | home | stack A");
    const LogicDataContext context{.levelData = &level, .log = &recorder.log};
    Board board;
    Reporter reporter;
    CoreGameplayController controller(context, &board, &reporter);
    controller.Initialize();
    controller.Update();

    EXPECT_GT(board.passes, 0);
    EXPECT_EQ(board.frames, 1);
    EXPECT_EQ(reporter.keys["last_failed_system_kind"], "view");
    EXPECT_EQ(reporter.keys["last_failed_system_index"], "0");
    EXPECT_EQ(reporter.texts.front(),
              "[GameplayTickException] [ViewSystem] idx=0 name=Game::Core::(anonymous namespace)::FailingSystem "
              "counter=0 type=std::runtime_error");
}

TEST(CoreGameplayControllerTest, AFrameEndsEvenIfTheSystemsSendEventsForever) {
    LogRecorder recorder;
    const Levels::LevelDto level = ReadLevel("stock | waste | home | stack A");
    const LogicDataContext context{.levelData = &level, .log = &recorder.log};
    Board board;
    board.isEndless = true;
    Reporter reporter;
    CoreGameplayController controller(context, &board, &reporter);
    controller.Initialize();
    controller.Update();

    EXPECT_EQ(board.passes, 16);
    EXPECT_EQ(board.frames, 0);
    EXPECT_EQ(recorder.lines, std::vector<std::string>{"[GameplayTick] Iteration limit 16 reached."});
    EXPECT_EQ(reporter.keys["last_failed_system_kind"], "tick_iteration_limit");
}

}
