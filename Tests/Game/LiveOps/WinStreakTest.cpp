#include <gtest/gtest.h>

#include "Game/LiveOps/WinStreak/WinStreakLocalNotifications.h"
#include "Game/LiveOps/WinStreak/WinStreakWidget.h"
#include "Game/LiveOps/WinStreak/WinStreakWidgetView.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/Widgets/FeatureContracts.h"
#include "Game/Services/Interface/Widgets/WidgetResolveAnimations.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Session/LevelLifecycleService.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Windows/WindowsBuilder.h"
#include "Platform/Haptics/Haptics.h"
#include "Tests/Game/Gallery/SceneDriver.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::WinStreak {
namespace {

using namespace std::chrono_literals;

constexpr UtcTime Tuesday = std::chrono::sys_days(std::chrono::January / 6 / 2026);

struct StreakPlayer : TestPlayer {
    explicit StreakPlayer(UtcTime now = Tuesday + 12h, const Saves::WinStreakData& saved = {}) {
        clock.SetUtcNow(now);
        Data().winStreakData = saved;
        Data().userProgress.currentLevel = 20;
        auto& awards = Get<Configuration::GameplayRemoteConfigs>().winStreakConfig.winStreakAwards;
        awards.resize(3);
        for (size_t i = 0; i < 3; ++i) awards[i].levelsWin = std::array{3, 5, 4}[i];
        Get<Services::LiveOps::LiveOpsService>()
            .BootAsync(Get<Configuration::GameplayRemoteConfigs>().liveOpsConfig, {&Streak()})
            .Take();
    }
    Saves::UserData& Data() { return Get<Saves::UserDataService>().Data(); }
    WinStreakService& Streak() { return Get<WinStreakService>(); }
    const Services::Widgets::FeatureWidgetState& Button() {
        return *Get<Services::Widgets::WidgetStateWatcher>().TryGet("win_streak");
    }
    void EnterLevel() { Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::Levels::LevelEnteredEvent{}); }
    void Win(int32_t keys) {
        Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::Levels::GameplayControllerStateEvent{});
        Get<Services::Inventory::InventoryService>().Add(Services::Inventory::InventoryElements::Keys, keys);
        Streak().ApplyPendingKeysToProgress();
    }
};

TEST(WinStreakTest, KeysFillTheChestsInOrderAndALostLevelEmptiesTheCurrentOne) {
    StreakPlayer player;
    auto& streak = player.Streak();
    EXPECT_FALSE(streak.TakesPart());
    EXPECT_EQ(streak.GetResourceRewardAmountForWin(), 1) << "the win with which the player joins counts";
    player.Win(10);
    EXPECT_TRUE(streak.TakesPart());
    EXPECT_EQ(ShownFill(player.Data().winStreakData), 1) << "a full chest is shown until it is opened";
    EXPECT_EQ(streak.FillBefore(), 0);
    streak.ClearWidgetProgressAnimation();
    player.Win(1);
    EXPECT_FALSE(streak.FillBefore()) << "the bar of a full chest does not move";
    EXPECT_EQ(streak.CurrentStageProgressInfo().resourceInfo.currentProgress, 3);

    streak.ClaimAllRewards();
    EXPECT_EQ(ShownFill(player.Data().winStreakData), 0.75f);
    EXPECT_TRUE(streak.ShouldPreventStreakLoss());
    streak.LoseStreak();
    EXPECT_FALSE(streak.ShouldPreventStreakLoss());
    player.Win(4);
    streak.LoseStreak();
    EXPECT_TRUE(streak.HasUnclaimedRewards()) << "a full chest cannot be lost";
    streak.ClaimAllRewards();
    EXPECT_FALSE(streak.TakesPart()) << "that was the last chest";
    player.Win(1);
    EXPECT_FALSE(streak.TakesPart()) << "the event runs once a week";
}

TEST(WinStreakTest, TheButtonStaysUntilAllRewardsAreClaimed) {
    StreakPlayer player;
    for (auto* widget : player.stage->Services().All<Services::Widgets::IMainWidgetRefreshable>()) widget->RefreshWidget();
    EXPECT_FALSE(player.Button().IsActive());
    player.Win(3);
    EXPECT_TRUE(player.Button().IsActive());
    EXPECT_EQ(player.Button().endsAtUtc, Tuesday + 84h);

    player.clock.SetUtcNow(Tuesday + 90h);
    player.Streak().OnMainScreenEntered();
    EXPECT_TRUE(player.Button().IsActive());
    player.Streak().ClaimAllRewards();
    EXPECT_FALSE(player.Button().IsActive());
}

// The event can end before the keys of the last session are added to the chest.
TEST(WinStreakTest, LateKeysStillFillAChest) {
    StreakPlayer player;
    player.Win(1);
    StreakPlayer later(Tuesday + 100h, player.Data().winStreakData);
    const auto addKey = [&] {
        later.Get<Services::Inventory::InventoryService>().Add(Services::Inventory::InventoryElements::Keys, 1);
        later.Streak().ApplyPendingKeysToProgress();
    };
    addKey();
    const std::vector<Services::RewardsBuffer::RewardEntry> rewards{
        {Services::RewardsBuffer::RewardType::Keys, Services::RewardsBuffer::RewardOrigin::WinStreak, 1}};
    const auto flight = later.Get<WinStreakWidget>().TryBuild({}, rewards);
    EXPECT_FLOAT_EQ(std::any_cast<Services::Widgets::WinStreakKeysPayload>(flight).toProgress, 2.0f / 3);
    addKey();
    later.Streak().OnMainScreenEntered();
    EXPECT_TRUE(later.Streak().HasUnclaimedRewards());

    StreakPlayer other(Tuesday + 100h, player.Data().winStreakData);
    other.Streak().OnMainScreenEntered();
    EXPECT_FALSE(other.Streak().TakesPart()) << "the event has ended, and no full chest is left to open";

    // A player joins the event while the game collects the rewards of a won level. So the win and the joining are saved
    // together.
    StreakPlayer newcomer;
    newcomer.Streak().OnMainScreenEntered();
    newcomer.EnterLevel();
    for (auto* handler : newcomer.stage->Services().All<Session::IRewardsCollectHandler>()) handler->Collect();
    EXPECT_TRUE(newcomer.Streak().TakesPart());
}

TEST(WinStreakTest, AfterALostLevelTheBarOfTheButtonIsEmptyBeforeTheNextKeyArrives) {
    StreakPlayer player;
    player.Win(2);
    auto& button = player.Get<WinStreakWidget>();
    button.RefreshWidget();
    player.Streak().LoseStreak();
    button.SetLastState();
    EXPECT_EQ(player.Button().progress01, 0);
}

TEST(WinStreakTest, AKeyThatIsWonAWeekLaterBelongsToTheNextStreak) {
    StreakPlayer player;
    player.Get<Configuration::GameplayRemoteConfigs>().winStreakConfig.winStreakAwards[0].rewards = {{"Coins", 50}};
    const int32_t coins = player.Data().userProgress.coinsCount;
    player.Win(4);
    player.clock.SetUtcNow(Tuesday + 7 * 24h + 12h);
    player.Streak().OnMainScreenEntered();
    EXPECT_TRUE(player.Streak().HasUnclaimedRewards());
    player.EnterLevel();
    EXPECT_EQ(player.Data().userProgress.coinsCount, coins + 50);
    player.Win(1);
    EXPECT_EQ(player.Streak().CurrentCalendarRunId(), "win_streak_20260113");
    EXPECT_EQ(player.Streak().FirstUnclaimedStageProgressInfo().resourceInfo.currentProgress, 1);
}

TEST(WinStreakTest, AnEndedEventDoesNotAnnounceMoreChests) {
    StreakPlayer player;
    player.Win(4);
    player.clock.SetUtcNow(Tuesday + 90h);
    player.Streak().OnMainScreenEntered();
    player.Open(Services::Windows::GameWindowsNames::WinStreakMainScreen);
    const auto& text = player.Find("StageText").Get<Engine::Label>()->text;
    EXPECT_EQ(text, "All the keys are there!");
    player.Press("Open");
    player.Wait(8);
    EXPECT_EQ(text, "The streak is over");
}

TEST(WinStreakTest, TheReminderIsPlannedOnlyAfterTheEventWasExplained) {
    StreakPlayer player;
    player.Win(1);
    auto& reminders = player.Get<WinStreakLocalNotifications>();
    EXPECT_TRUE(reminders.BuildPlans().empty());
    player.Streak().MarkInfoPopupShown();
    const auto plans = reminders.BuildPlans();
    ASSERT_EQ(plans.size(), 1);
    EXPECT_EQ(plans[0].type, "WinStreakEnd");
    EXPECT_EQ(plans[0].intervalSeconds, (71h).count() * 3600);
}

// Older versions saved only the end of a run, in local time.
TEST(WinStreakTest, ARunOfAFormerVersionContinuesToItsEnd) {
    setenv("TZ", "Asia/Tokyo", 1);
    tzset();
    Saves::WinStreakData former;
    former.hasPlayerStartedEvent = true;
    former.eventEndTime = Engine::StoredTime::Unspecified(Engine::LocalTime((Tuesday + 82h).time_since_epoch()));
    former.winStreakMilestones = {{std::nullopt, "chest1", 3}};
    former.currentStreakMilestoneInfo = {0, 2, 3};
    StreakPlayer player(Tuesday + 20h, former);
    const auto end = player.Streak().TimeLeft();
    const auto day = player.Streak().CurrentCalendarRunId();
    setenv("TZ", "UTC", 1);
    tzset();
    EXPECT_EQ(end, 82h - 9h - 20h);
    EXPECT_EQ(day, "win_streak_20260106");
    EXPECT_EQ(player.Data().winStreakData.utcOffsetHours, 9);
}

TEST(WinStreakTest, AfterATesterHasResetTheEventTheNextWinJoinsItAgain) {
    StreakPlayer player;
    player.Win(2);
    player.Streak().ResetWinStreak();
    EXPECT_FALSE(player.Streak().TakesPart());
    player.Win(1);
    EXPECT_EQ(player.Streak().CurrentStageProgressInfo().resourceInfo.currentProgress, 1);
}

// If chests are full when the player closes the window, the window first opens them and shows their rewards.
TEST(WinStreakTest, TheRewardsOfFullChestsAreGivenOnceEvenIfTheirAnimationIsInterrupted) {
    for (const bool isInterrupted : {false, true}) {
        StreakPlayer player;
        for (auto& award : player.Get<Configuration::GameplayRemoteConfigs>().winStreakConfig.winStreakAwards) {
            award.rewards = {{"Hint", 1}, {"Coins", 50}};
        }
        const int32_t hints = player.Data().userProgress.boosterHintCount;
        const int32_t coins = player.Data().userProgress.coinsCount;
        player.Win(8);
        player.Open(Services::Windows::GameWindowsNames::WinStreakMainScreen);
        player.Press("Close");
        player.Press("Close");  // a second tap has no effect
        EXPECT_EQ(player.Data().userProgress.boosterHintCount, hints + 2);
        if (isInterrupted) {
            auto closed = player.Get<Velmora::Windows::StateWindows>().CloseAllAsync();
            player.Wait(1);
        } else {
            player.Wait(12);
        }
        EXPECT_FALSE(player.IsOpen(Services::Windows::GameWindowsNames::WinStreakMainScreen));
        EXPECT_EQ(player.Data().userProgress.boosterHintCount, hints + 2);
        EXPECT_EQ(player.Data().userProgress.coinsCount, coins + 100);
    }
}

TEST(WinStreakTest, EachKeyOfAWonLevelIsFeltWhenItAppearsAndWhenItReachesTheBar) {
    StreakPlayer player;
    player.Win(1);
    player.Streak().MarkInfoPopupShown();
    player.Get<Services::RewardsBuffer::RewardsBufferService>().Add(Services::RewardsBuffer::RewardType::Keys, 2,
                                                                    Services::RewardsBuffer::RewardOrigin::WinStreak);
    const int& felt = player.Get<Platform::HapticsStandIn>().played[size_t(Platform::VibrationType::LightImpact)];
    player.Open(Services::Windows::GameWindowsNames::WinStreakWinPopup);
    player.Wait(8);
    EXPECT_EQ(felt, 2 * 2);
}

struct WidgetPresenter : Presenter<IWinStreakWidgetView> {
    using Presenter::Presenter;
    void Initialize() override {
        View().SetTime("01d 08h");
        View().SetupProgress(0.5f);
        On(View().WidgetPressed, [this] { return CloseAsync(); });
    }
};

TEST(WinStreakTest, TheButtonOfTheMainScreenAlsoWorksAsAWindow) {
    TestPlayer player([](Engine::Container& services) {
        Velmora::Windows::WindowsBuilder(services)
            .RegisterPresenter<WidgetPresenter, WinStreakWidgetView>()
            .As(Services::Windows::GameWindowsNames::WinStreakWidgetView)
            .WithReference("LiveOps/WinStreak/WidgetWindow", Velmora::Windows::Looks::Both);
    });
    player.Open(Services::Windows::GameWindowsNames::WinStreakWidgetView);
    for (const auto& problem : player.Problems()) ADD_FAILURE() << problem;
    EXPECT_EQ(player.Find("Text").Get<Engine::Label>()->text, "01d 08h");
    EXPECT_FLOAT_EQ(player.Find("Fill").Get<Engine::Area>()->anchor.max.x, 0.55f);
    player.Press("Widget");
    EXPECT_FALSE(player.IsOpen(Services::Windows::GameWindowsNames::WinStreakWidgetView));
}

TEST(WinStreakTest, TheProgressBarAlsoShowsSmallProgress) {
    for (const auto& [progress, seen] :
         {std::pair(0.0f, 0.0f), {0.001f, 0.02f}, {0.1f, 0.1875f}, {0.5f, 0.55f}, {0.9f, 0.8875f}, {2.0f, 1.0f}}) {
        EXPECT_NEAR(WinStreakWidgetView::ComputeVisualProgress(progress), seen, 1e-4) << progress;
    }
}

TEST(WinStreakLayoutTest, TheNameDoesNotOverlapTheTimeOnTheWinScreenInAnyLanguage) {
    for (const char* language : {"en", "de", "es"}) {
        SCOPED_TRACE(language);
        Gallery::SceneDriver driver(1080, 1920, language);
        driver.Open("Win streak/after a won level, time is up");
        const std::string head = "**/Streak/**/";
        EXPECT_LT(driver.PlaceOf(head + "Name", {1, 0.5f}).x, driver.PlaceOf(head + "Time", {0, 0.5f}).x);
    }
}

}
}
