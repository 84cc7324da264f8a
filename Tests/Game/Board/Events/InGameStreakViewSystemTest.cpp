#include "Game/Board/Events/InGameStreakViewSystem.h"

#include "Tests/Game/Core/TestTable.h"

#include <gtest/gtest.h>

namespace Game::Board {
namespace {

struct InGameStreakViewSystemTest : testing::Test, Services::Windows::IInGameStreakView {
    void InitInGameStreakView(const InGameStreakBar& bar) override { shown = Print(bar); }
    void UpdateInGameStreakView(const InGameStreakBar& bar, bool, std::function<void()> onComplete) override {
        shown = Print(bar);
        complete = std::move(onComplete);
    }
    void StopStageCompleteAnimation() override {}
    void HideInGameStreakInfo() override {}
    void ResetInGameStreakView() override {}

    static std::string Print(const InGameStreakBar& bar) {
        return std::to_string(bar.filled) + "/" + std::to_string(bar.slots) + " for " + std::to_string(bar.coins);
    }
    std::string Show(const Core::CardEventData& change) {
        table.World().cardSwapEventQueue.Add(Core::CardEvent::OnInGameStreakChanged, change);
        Pass();
        return shown;
    }
    void Pass() {
        table.World().CleanSwapEventQueues();
        system.ProcessQueue();
    }

    Core::TestTable table{"stock A | home B | stack a1"};
    ViewWorld viewWorld;
    Core::InGameStreakConfig config{.streakStages = {{3, 5}, {4, 10}}};
    InGameStreakViewSystem system{table.World(), viewWorld, config, *this};
    std::string shown;
    std::function<void()> complete;
};

TEST_F(InGameStreakViewSystemTest, ACompletedStageIsShownFullBeforeTheNextOne) {
    Core::GameStateEntity& game = table.World().gameState;
    game.currentStreak = 2;
    EXPECT_EQ(Show({}), "2/3 for 5");

    game.currentStreak = 0;
    game.currentStreakStage = 1;
    EXPECT_EQ(Show({.isInGameStreakTierCompleted = true}), "3/3 for 5");
    complete();
    Pass();
    EXPECT_EQ(shown, "0/4 for 10");

    // The last stage repeats, so it is still the current one.
    EXPECT_EQ(Show({.isInGameStreakTierCompleted = true, .isInGameStreakCycled = true}), "4/4 for 10");
}

}
}
