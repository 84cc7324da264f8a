/*
 * Checks that the level number and the attempt number survive a restart and can be deleted. Start
 * makes a new counter on the same storage, loads the user data and records what levelStarted and
 * levelFinished announce. Its result tells whether InitializeAsync found saved counts.
 */
#include "Game/Services/Content/Levels/LevelCounterService.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"

#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Levels {
namespace {

struct LevelCounterServiceTest : Storage::StorageFixture {
    Engine::Files::Preferences preferencesFile{folder / "preferences", errors};
    Storage::PlayerPrefsStorage preferences{preferencesFile};
    Saves::CoreUserDataService coreUserData{storage};
    std::optional<LevelCounterService> counter;
    std::vector<std::string> attempts;
    std::vector<Engine::Subscription> subscriptions;

    bool Start() {
        counter.emplace(storage, coreUserData, preferences, errors);
        Wait(coreUserData.Load());
        for (auto* signal : {&counter->levelStarted, &counter->levelFinished}) {
            subscriptions.push_back(signal->Subscribe([this](const LevelAttempt& attempt) {
                // An attempt lost in level 1 gives "1.0 gameloseno moves", as placement, result
                // and reason are joined without spaces.
                attempts.push_back(std::to_string(attempt.levelNum) + "." + std::to_string(attempt.attemptNum) + " " +
                                   attempt.placement + attempt.result + attempt.reason);
            }));
        }
        return Wait(counter->InitializeAsync());
    }
};

TEST_F(LevelCounterServiceTest, LevelsAndAttemptsAreCountedAcrossRestartsOfTheGame) {
    EXPECT_FALSE(Start());
    counter->StartLevel("main");
    counter->LevelInterrupted(7, "lose", "no moves");
    counter->StartLevel("main");
    counter->CompleteLevel(5, "win");
    // The saves run on the worker, so they must be finished before the next Start reads the files.
    worker.Finish();
    EXPECT_TRUE(Start());
    EXPECT_EQ(counter->LevelNum(), 2);
    EXPECT_EQ(coreUserData.UserData()->userLevel, 2);
    counter->StartLevel("main");
    // A loss raises the attempt from 0 to 1, and a win moves on to level 2 with attempt 0.
    EXPECT_EQ(attempts,
              (std::vector<std::string>{"1.0 main", "1.0 gameloseno moves", "1.1 main", "1.1 gamewin", "2.0 main"}));

    preferences.Save("ua_finish_level_1_sent", true);
    Wait(counter->DeleteDataAsync());
    EXPECT_FALSE(preferences.Load<bool>("ua_finish_level_1_sent"));
    Wait(counter->SaveUnsavedChanges());
    EXPECT_FALSE(Start());
    EXPECT_EQ(counter->LevelNum(), 1);

    // If the file with the player's level is deleted, the next completed level creates it again.
    Wait(coreUserData.ClearAsync());
    counter->CompleteLevel(5, "win");
    worker.Finish();
    Wait(coreUserData.Load());
    EXPECT_EQ(coreUserData.UserData()->userLevel, 2);
}

}
}
