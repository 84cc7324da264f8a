/*
 * Checks that a level can be left and continued, with the real controller, save service and
 * restore service on a temporary folder. ProgressRun is one run of the game: making one loads the
 * progress, and PassTime lets a delayed save start and reach the file. Restart replaces the run
 * but keeps the folder, so what is then found in progress has been read from disk. PlayedLevel
 * connects a level to the save service of a run and must be gone before that run is.
 */
#include "Engine/Records/AJson.h"
#include "Game/Core/Gameplay/CoreGameplayController.h"
#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Core/Simulation/Moves.h"
#include "Game/Services/Content/Levels/Progress/LevelRestoreService.h"
#include "Tests/Game/Core/SampleLevel.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Levels::Progress {
namespace {

using namespace Core::Levels;

struct ProgressRun : Storage::StorageParts {
    std::map<std::string, std::string> report;
    LevelProgressDataLoader loader{storage, log,
                                   [this](const std::string& key, const std::string& value) { report[key] = value; }};
    LevelSaveProgressService progress{storage, loader, frame};
    LevelRestoreService restore{progress, log};

    explicit ProgressRun(const std::filesystem::path& dataFolder) : StorageParts(dataFolder) {
        Wait(progress.InitializeAsync());
    }

    void PassTime(double seconds) {
        // The frame has to run first: it brings the delayed save to its time, and the worker then
        // finishes it.
        frame.Run(seconds);
        worker.Finish();
    }
};

struct LevelProgressTest : testing::Test {
    Engine::TemporaryFolder folder;
    std::unique_ptr<ProgressRun> run;

    // Restarts the game as after a kill: changes that are not saved yet are lost.
    void Restart() {
        // The old run is destroyed first; make_unique alone would open the folder while the old
        // run still exists.
        run.reset();
        run = std::make_unique<ProgressRun>(folder.Path());
    }
};

// The context points to the level inside the same object, so a PlayedLevel must stay where it was
// built and is made in place in an optional. The level is declared before the controller and so
// outlives it.
struct PlayedLevel {
    PlayedLevel(LevelDto levelToPlay, Core::ILevelSaveProgressService& progress) : level(std::move(levelToPlay)) {
        context.levelData = &level;
        context.levelSaveProgressService = &progress;
        controller.emplace(context);
        controller->Initialize();
        controller->Update();
    }

    // Makes the first possible move, but tries others in every third turn. This mix wins the sample level.
    void Move(int turn) {
        const std::vector<Core::MoveData> moves = controller->ActionsTree().PossibleMoves();
        // Without moves there is nothing to do, and turn % moves.size() below would divide by
        // zero.
        if (moves.empty()) return;
        // With 4 moves, turn 4 takes index 0, turn 6 takes index 6 % 4 = 2, and turn 7 takes index
        // 0 again.
        Core::ExecuteMove(controller->World(), moves[turn % 3 == 0 ? turn % moves.size() : 0]);
        controller->Update();
    }
    bool IsWon() { return controller->World().gameState.currentState == Core::GameplayState::Win; }

    LevelDto level;
    Core::LogicDataContext context;
    std::optional<Core::CoreGameplayController> controller;
};

TEST_F(LevelProgressTest, ALevelContinuesIfTheGameIsRestartedAfterAnyMove) {
    const LevelDto dealt = std::get<LevelDto>(LevelDataHandler::Convert(MakeSampleLevel({.movesLimit = -1})));
    Restart();
    // This run is not restarted and has a folder of its own, so its progress shows what the
    // interrupted game must have after each restart.
    ProgressRun undisturbed(folder / "Undisturbed");
    PlayedLevel whole(dealt, undisturbed.progress);
    std::optional<PlayedLevel> interrupted(std::in_place, dealt, run->progress);
    int moves = 0;
    while (true) {
        whole.Move(moves);
        interrupted->Move(moves++);
        run->PassTime(0.2);
        // The played level points to the progress of the run, so it goes before Restart destroys
        // that run.
        interrupted.reset();
        Restart();
        ASSERT_EQ(Engine::AJson::Serialize(run->progress.Data()), Engine::AJson::Serialize(undisturbed.progress.Data()))
            << moves;
        // The limit of 300 turns ends the loop if the level is not won, and the check after the
        // loop then fails.
        if (whole.IsWon() || moves == 300) break;

        auto restored = run->restore.TryRestore(dealt.meta.levelId, "", GoldenCards::Keep);
        ASSERT_TRUE(restored) << moves;
        interrupted.emplace(std::move(restored->level), run->progress);
    }
    EXPECT_TRUE(whole.IsWon());
    EXPECT_FALSE(run->restore.IsLevelRestorable(dealt.meta.levelId, ""));
}

TEST_F(LevelProgressTest, OnlyAnUnfinishedLevelWithAMatchingSaveIsRestored) {
    const LevelSaveDto left{.levelId = 5, .allCards = {{{.cardID = "a"}, {.cardID = "b"}}}, .bundleHash = "v1"};
    const struct {
        const char* name;
        int32_t levelId;
        const char* hash;
        bool isRestorable;
        // Attempts are kept even if the save cannot be continued, but go back to 0 if it belongs
        // to another level or version.
        int32_t attemptsAfter;
        void (*change)(LevelSaveDto& save) = [](LevelSaveDto&) {};
    } cases[] = {
        {"left in the middle", 5, "v1", true, 3},
        {"of an unknown version", 5, "", true, 3},
        {"another level", 6, "v1", false, 0},
        {"another version", 5, "v2", false, 0},
        {"out of moves", 5, "v1", true, 3,
         [](LevelSaveDto& save) {
             save.levelOutcome = LevelOutcome::Lost;
             save.loseReason = Core::LoseReason::StepsOver;
         }},
        {"won", 5, "v1", false, 3, [](LevelSaveDto& save) { save.levelOutcome = LevelOutcome::Won; }},
        {"given up", 5, "v1", false, 3, [](LevelSaveDto& save) { save.levelOutcome = LevelOutcome::Failed; }},
        {"a tutorial", 5, "v1", false, 3, [](LevelSaveDto& save) { save.tutorialType = TutorialType::General; }},
        {"the same card twice", 5, "v1", false, 3, [](LevelSaveDto& save) { save.allCards->front().cardID = "b"; }},
        {"a new player whose first level is 0", 0, "v1", false, 3, [](LevelSaveDto& save) { save = {}; }},
    };
    Restart();
    for (const auto& entry : cases) {
        run->progress.Data() = {.levelProgress = left, .attemptCount = 3};
        entry.change(run->progress.Data().levelProgress);
        // Asked before TryRestore, which discards a save it cannot restore and leaves levelId -1.
        EXPECT_EQ(run->restore.IsLevelRestorable(entry.levelId, entry.hash), entry.isRestorable) << entry.name;
        const auto restored = run->restore.TryRestore(entry.levelId, entry.hash, GoldenCards::Keep);
        EXPECT_EQ(restored.has_value(), entry.isRestorable) << entry.name;
        EXPECT_EQ(run->progress.GetCurrentLevelSave().levelId, entry.isRestorable ? 5 : -1) << entry.name;
        EXPECT_EQ(run->progress.GetLevelAttempts(), entry.attemptsAfter) << entry.name;
    }
}

TEST_F(LevelProgressTest, CountersAreSavedTogetherAndResetWhenALevelStarts) {
    Restart();
    run->progress.AddLevelAttempt();
    run->progress.SetStarterBoosterSelection(true, false);
    for (int i = 0; i < 3; ++i) run->progress.Count(&LevelProgressData::hintUsed);
    run->progress.Count(&LevelProgressData::movesAddedAmount, -2);
    // Drops the lines of the start, so that only saves made from here on are counted.
    run->log.lines.clear();
    run->PassTime(0.1);
    EXPECT_FALSE(run->log.Has("Saved"));
    run->PassTime(0.1);
    // The extra second shows that no second save follows: all the changes above share one.
    run->PassTime(1);
    EXPECT_EQ(std::ranges::count_if(run->log.lines, [](const std::string& line) { return line.find("Saved") != line.npos; }),
              1);

    Restart();
    EXPECT_EQ(run->progress.Data().hintUsed, 3);
    EXPECT_EQ(run->progress.Data().movesAddedAmount, -2);
    EXPECT_TRUE(run->progress.Data().wasHammerSelected);
    // The reset clears the hints, the added moves and the chosen boosters, but keeps the 1 from
    // AddLevelAttempt.
    run->progress.ResetSessionCounters();
    EXPECT_EQ(Engine::AJson::Serialize(run->progress.Data()),
              Engine::AJson::Serialize(LevelProgressData{.attemptCount = 1}));
}

}
}
