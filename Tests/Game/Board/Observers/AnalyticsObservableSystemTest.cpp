#include "Game/Board/Observers/AnalyticsObservableSystem.h"

#include "Game/Board/Observers/TutorialAnalyticsSystem.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Tests/Game/Core/TestTable.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Board {
namespace {

using namespace Services::Analytics;
using Core::CardEvent;
using Core::GameplayState;
using Services::Levels::Progress::LevelProgressData;

struct AnalyticsObservableSystemTest : Services::Storage::StorageFixture,
                                       ILevelAnalytics,
                                       IGameplayScreenAnalytics,
                                       ITutorialAnalytics {
    AnalyticsObservableSystemTest() {
        Wait(progress.InitializeAsync());
        viewWorld.feedbackStateEntity.Set({.feedbackToShow = FeedbackToShow::Emoji, .totalShows = 4});
        system.Initialize();
        table.World().CleanSwapEventQueues();  // Discards the events of the level's start.
    }

    LevelAnalyticsPlacement CurrentPlacement() const override { return placement; }
    void SendStartLevelEvent(const StartLevelAnalyticsPayload& level) override {
        sent = "start " + std::to_string(level.levelId) + " " + level.difficulty;
    }
    void SendContinueLevelEvent(const ContinueLevelAnalyticsPayload&) override { sent = "continue"; }
    void SendFinishExitEvent(const ContinueLevelAnalyticsPayload& level) override {
        sent = "exit, left " + std::to_string(level.categoriesCount);
    }
    void SendFinishLevelEvent(const FinishLevelAnalyticsPayload& level) override {
        sent = level.result == LevelResult::Win ? "win" : "fail";
        sent += ", praised " + std::to_string(level.visualFeedbackShows) + ", seconds " + std::to_string(level.time);
    }
    void SendPopupShowEvent(const PopupShow& popup) override { sent = popup.screenName + popup.context; }
    void SendTutorialStepEvent(const TutorialStep& step) override {
        sent += std::to_string(step.step) + ": " + std::to_string(step.seconds) + " ";
    }

    std::string Pass() {
        sent.clear();
        table.World().CleanSwapEventQueues();
        viewWorld.CleanSwapEventQueues();
        system.ProcessQueue();
        return sent;
    }
    std::string PassWith(GameplayState state) {
        table.World().gameplayStateSwapEventQueue.Add(state);
        return Pass();
    }
    void PassWith(CardEvent event, Core::CardEventData data) {
        data.isActionSuccessful = true;
        table.World().cardSwapEventQueue.Add(event, data);
        Pass();
    }

    Core::TestTable table{"stock A=2 | home B | stack a1!Y1 | stack ?b1'Y1 a2"};
    Core::Levels::LevelDto dealt = Core::ReadLevel("stock A | home B | stack a1");
    Core::LogicDataContext context{.levelData = &dealt};
    ViewWorld viewWorld;
    GameplaySignals signals{errors};

    Services::Levels::Progress::LevelProgressDataLoader loader{storage, log, [](const std::string&, const std::string&) {}};
    Services::Levels::Progress::LevelSaveProgressService progress{storage, loader, frame};
    Services::Time::SimpleStopWatch levelTime{frame}, tutorialTime{frame};
    Services::Saves::UserData user;
    int saves = 0;
    GameplayAnalyticsProvider analytics{*this, *this, *this, progress, levelTime, tutorialTime, user, [this] { ++saves; }};
    Services::Configuration::DynamicDifficultyConfig dynamicDifficulty;
    AnalyticsObservableSystem system{table.World(), viewWorld, context, dynamicDifficulty, signals, analytics};

    LevelAnalyticsPlacement placement = LevelAnalyticsPlacement::Main;
    std::string sent;
};

TEST_F(AnalyticsObservableSystemTest, AReopenedLevelIsSentAsContinuedAndARestartedOneAsStarted) {
    table.World().gameState.currentState = GameplayState::Game;
    EXPECT_EQ(PassWith(GameplayState::Initialized), "start 5 Easy");
    EXPECT_EQ(PassWith(GameplayState::Initialized), "continue");
    EXPECT_EQ(saves, 1);
    placement = LevelAnalyticsPlacement::Restart;
    EXPECT_EQ(PassWith(GameplayState::Initialized), "start 5 Easy");
}

TEST_F(AnalyticsObservableSystemTest, TheEndOfALevelIsSentWithItsResult) {
    frame.Run(7.5);
    table.World().gameState.categoriesTotal = 4;
    table.World().gameState.categoriesCompleted = 1;
    signals.onLevelExit.Fire();
    EXPECT_EQ(sent, "exit, left 3");
    signals.onLevelRestart.Fire();
    EXPECT_EQ(sent, "fail, praised 5, seconds 7");
    EXPECT_EQ(PassWith(GameplayState::WinRequested), "win, praised 5, seconds 7");
    EXPECT_EQ(levelTime.ElapsedTime(), 0);
}

TEST_F(AnalyticsObservableSystemTest, UndoneActionsAreNotCounted) {
    const LevelProgressData& counted = progress.Data();
    table.World().lockerSwapEventQueue.Add(Core::LockerEvent::OnKeyCollected, {.isLockerOpened = true});
    Pass();
    PassWith(CardEvent::OnCardPlaced, {.activatedCardType = Core::ActivatedCardType::Puzzle});
    PassWith(CardEvent::OnInGameStreakChanged,
             {.inGameStreakActionType = Core::InGameStreakActionType::Success, .isInGameStreakTierCompleted = true});
    EXPECT_EQ(counted.keysCollected + counted.lockersUnlocked + counted.puzzlesCollected + counted.streakStageCompleted, 4);

    PassWith(CardEvent::OnUseUndo, {.activatedCardType = Core::ActivatedCardType::Puzzle});
    PassWith(CardEvent::OnInGameStreakChanged,
             {.inGameStreakActionType = Core::InGameStreakActionType::Undo, .isInGameStreakTierUndone = true});
    EXPECT_EQ(counted.keysCollected + counted.lockersUnlocked + counted.puzzlesCollected + counted.streakStageCompleted, 0);
    EXPECT_EQ(counted.undoUsed, 1);
}

TEST_F(AnalyticsObservableSystemTest, AWordPlacedInTheWrongOrderIsReported) {
    viewWorld.analyticsSwapEventQueue.Add(AnalyticsEvent::PopupShowEvent,
                                          {.cardID = table.Card("A"), .paramType = AnalyticsParamType::WordWrongOrder});
    EXPECT_EQ(Pass(), R"(ordered_category_error{"category":"A","reject_reason":"word_wrong_order"})");
}

TEST_F(AnalyticsObservableSystemTest, EachTutorialStepIsTimedSeparately) {
    Core::TutorialWorld tutorial;
    TutorialAnalyticsSystem steps(tutorial, analytics);
    for (uint16_t step = 0; step < 2; ++step) {
        frame.Run(2.5 + step);
        tutorial.tutorialStepSwapEventQueue.Add(Core::TutorialStepEvent::OnStepComplete, {.tutorialStepID = {step}});
        tutorial.tutorialStepSwapEventQueue.CleanSwap();
        steps.ProcessQueue();
    }
    EXPECT_EQ(sent, "1: 2 2: 3 ");
}

}
}
