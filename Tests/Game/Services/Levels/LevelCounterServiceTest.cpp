#include "Game/Services/Levels/LevelCounterService.h"

#include "Tests/Game/Services/Storage/StorageFixture.h"

namespace Game::Services::Levels {
namespace {

struct LevelCounterServiceTest : Storage::StorageFixture {
    std::optional<LevelCounterService> counter;
    std::vector<std::string> attempts;
    std::vector<Engine::Subscription> subscriptions;

    bool Start() {
        counter.emplace(storage, errors);
        for (auto* signal : {&counter->levelStarted, &counter->levelFinished}) {
            subscriptions.push_back(signal->Subscribe([this](const LevelAttempt& attempt) {
                attempts.push_back(std::to_string(attempt.levelNum) + "." + std::to_string(attempt.attemptNum) + " " +
                                   attempt.placement + attempt.result + attempt.reason);
            }));
        }
        return Wait(counter->InitializeAsync());
    }
};

TEST_F(LevelCounterServiceTest, CountsLevelsAndAttemptsAcrossRuns) {
    EXPECT_FALSE(Start());
    counter->StartLevel("main");
    counter->LevelInterrupted(7, "lose", "no moves");
    counter->StartLevel("main");
    counter->CompleteLevel(5, "win");
    worker.Finish();
    EXPECT_TRUE(Start());
    EXPECT_EQ(counter->LevelNum(), 2);
    counter->StartLevel("main");
    EXPECT_EQ(attempts,
              (std::vector<std::string>{"1.0 main", "1.0 gameloseno moves", "1.1 main", "1.1 gamewin", "2.0 main"}));

    Wait(counter->DeleteDataAsync());
    Wait(counter->SaveWaiting());
    EXPECT_FALSE(Start());
    EXPECT_EQ(counter->LevelNum(), 1);
}

}
}
