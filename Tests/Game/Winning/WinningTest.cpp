#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Services/Player/RateUs/IRateUsAvailabilityProvider.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Winning/MovesToCoins/MovesToCoinsPlan.h"
#include "Game/Winning/StarterBoosters/StarterBoosterSelection.h"
#include "Game/Winning/WinScreenParts.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game {
namespace {

using namespace Services::Windows;
using namespace Winning;
using Services::Levels::GameplayState;
using Services::Levels::GameplayUIStateEvent;

TEST(MovesToCoinsTest, EachMoveIsPaidEvenIfThereAreFewerFlyingCoinsThanMoves) {
    struct {
        int32_t start, moves, cost, most;
        std::vector<std::vector<int32_t>> steps;  // for each flying coin: the shown balance, the added coins, the moves left
    } const cases[] = {
        {0, 3, 10, 0, {{10, 10, 2}, {20, 10, 1}, {30, 10, 0}}},
        {100, 10, 5, 4, {{110, 10, 8}, {125, 15, 5}, {140, 15, 2}, {150, 10, 0}}},
        {100, 2, 5, 4, {{105, 5, 1}, {110, 5, 0}}},
        {100, 0, 5, 4, {}},
    };
    for (const auto& [start, moves, cost, most, steps] : cases) {
        std::vector<std::vector<int32_t>> built;
        for (const auto& step : MovesToCoinsPlan::Build(start, moves, cost, most)) {
            built.push_back({step.displayValue, step.addedValue, step.movesLeft});
        }
        EXPECT_EQ(built, steps) << moves;
    }
}

// A player who has won a level with a reward of 50 coins.
class Winner : public TestPlayer {
public:
    enum class GoesOn { ToNextLevel, Home };

    explicit Winner(GoesOn goesOn, const std::function<void(Engine::Container&)>& change = {}) : TestPlayer(change) {
        auto& configs = Get<Services::Configuration::GameplayRemoteConfigs>();
        configs.application.mainScreenFlowEnable = goesOn == GoesOn::Home;
        m_wishes = Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<GameplayUIStateEvent>(
            [this](const auto& wish) { wishes.push_back(wish.state); });
        Open(GameWindowsNames::Hood);
        auto& rewards = Get<Services::RewardsBuffer::RewardsBufferService>();
        m_loading = rewards.InitializeAsync();
        Wait(0.1);
        rewards.Add(Services::Rewards::RewardType::Coins, 50, Services::RewardsBuffer::RewardOrigin::Common);
        m_coins = Coins();
    }

    int32_t Earned() { return Coins() - m_coins; }
    std::vector<GameplayState> wishes;

private:
    int32_t Coins() {
        return Get<Services::Inventory::InventoryService>().Get(Services::Inventory::InventoryElements::Coins).count;
    }

    Engine::Task<> m_loading;
    Engine::Subscription m_wishes;
    int32_t m_coins = 0;
};

TEST(WinScreenTest, TheRewardIsPaidOnceEvenIfTheChoiceOfBoostersIsOpenedRepeatedly) {
    for (const auto& screen : {GameWindowsNames::ShopWinScreen, GameWindowsNames::RewardedWinScreen}) {
        SCOPED_TRACE(screen.id);
        Winner player(Winner::GoesOn::ToNextLevel);
        player.Open(screen);
        player.Wait(3);
        for (int time = 0; time < 2; ++time) {
            player.Press("Next");
            player.Wait(3);
            ASSERT_TRUE(player.IsOpen(GameWindowsNames::StarterBoosterSelectionPopup));
            player.Press("Close");
            player.Wait(1);
            EXPECT_THAT(player.wishes, testing::IsEmpty());
        }
        player.Press("Next");
        player.Wait(3);
        player.Press("Play");
        player.Wait(4);
        EXPECT_THAT(player.wishes, testing::ElementsAre(GameplayState::NextLevel));
        EXPECT_EQ(player.Earned(), 50);
        EXPECT_FALSE(player.IsOpen(screen));
        EXPECT_THAT(player.Problems(), testing::IsEmpty());
    }
}

TEST(WinScreenTest, TheRewardIsLeftForTheMainScreenIfThePlayerReturnsThere) {
    Winner player(Winner::GoesOn::Home);
    player.Open(GameWindowsNames::ShopWinScreen);
    player.Wait(3);
    player.Press("Next");
    EXPECT_THAT(player.wishes, testing::ElementsAre(GameplayState::Home));
    EXPECT_EQ(player.Earned(), 0);
    EXPECT_EQ(player.Get<Services::RewardsBuffer::RewardsBufferService>().GetAllUnclaimed().size(), 1u);
}

TEST(WinScreenTest, TheNextButtonAppearsEvenIfTheAdFails) {
    struct Broken : Services::Ads::IAdsFlowService {
        Services::Ads::AdsShowPayload GetAdsShowPayload(const std::string&) const override { return {}; }
        Engine::Task<> RequestInterstitialShowAsync(std::string) override { throw std::runtime_error("broken"); }
        Engine::Task<> RequestRewardedShowAsync(std::string, std::function<void()>) override { co_return; }
    };
    for (const auto& screen : {WindowsNames::WinWindow, GameWindowsNames::ShopWinScreen}) {
        TestPlayer player([](Engine::Container& container) { Register<Broken, Services::Ads::IAdsFlowService>(container); });
        player.Open(screen);
        player.Wait(3);
        EXPECT_TRUE(player.Find("Next").IsActive()) << screen.id;
    }
}

// The rating window opens by itself, a moment after the win screen. The player may still be tapping then, and a rating
// cannot be taken back. The test taps the place of the first star. If this counted as a rating, ContactUs would open.
TEST(WinScreenTest, APlayerWhoKeepsTappingRatesNothing) {
    struct AlwaysAsks : Services::RateUs::IRateUsAvailabilityProvider {
        bool IsCustomPopupAvailable() override { return true; }
    };
    Winner player(Winner::GoesOn::Home, [](Engine::Container& container) {
        Engine::Register<AlwaysAsks, Services::RateUs::IRateUsAvailabilityProvider>(container);
    });
    player.Get<Services::Configuration::GameplayRemoteConfigs>().rateUsConfig.rateUsStars = true;
    player.Open(WindowsNames::WinWindow);
    player.Wait(3);
    const auto star = player.Find("Star1").Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
    player.Restart();
    player.Get<Services::Configuration::GameplayRemoteConfigs>().rateUsConfig.rateUsStars = true;
    player.stage->Open(WindowsNames::WinWindow, {});
    for (int i = 0; i < 24; ++i) {
        player.application.touches.Down(0, star);
        player.Wait(0.05);
        player.application.touches.Up(0, star);
        player.Wait(0.1);
    }
    EXPECT_TRUE(player.IsOpen(GameWindowsNames::RateUsStars));
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::ContactUs));
}

TEST(WinScreenTest, TheRewardIsPaidEvenIfItCannotBeShown) {
    Winner player(Winner::GoesOn::ToNextLevel, Phone::Broken<Services::Economy::LevelRewardMultiplierProvider>());
    player.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    player.Open(GameWindowsNames::ShopWinScreen);
    player.Wait(3);
    player.Press("Next");
    player.Wait(4);
    EXPECT_THAT(player.wishes, testing::ElementsAre(GameplayState::NextLevel));
    EXPECT_EQ(player.Earned(), 50);
}

TEST(WinScreenTest, AllFiveRewardsOfAWinStreakFitIntoTheirPanel) {
    TestPlayer player;
    auto& screen = player.application.world.Root().AddChild("Screen");
    screen.Add<Engine::Area>(player.application.interface);
    screen.Add<Engine::Canvas>();
    auto& panel = *player.application.templates.Create("LiveOps/WinStreak/Win", screen).Find("Rewards");
    auto& rewards = *panel.Get<GeneralWinScreenRewardsContainer>();
    for (const auto& reward : rewards.rewards) reward->SetActive(true);
    rewards.SetUpView(5);
    player.Wait(1);  // the panel appears
    const Engine::Rect room = panel.Get<Engine::Area>()->WindowRect();
    for (const auto& reward : rewards.rewards) {
        const Engine::Rect tile = reward->Get<Engine::Area>()->WindowRect();
        EXPECT_TRUE(room.Contains(tile.Min()) && room.Contains(tile.Max())) << reward->Name();
    }
}

TEST(WinTest, TheCoinCounterNeverFallsIfThePlayerLeavesTheAppRightAfterAWin) {
    Phone phone;
    phone.SavePlayerWithWonLevels(6);
    phone.level = 7;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(4);
    const auto* counter = phone.Get<Services::TopBar::HoodService>().GetCounterView(Services::TopBar::HoodCounterId::Coins);
    const auto shown = [&] {
        std::string digits = counter->Owner().Find("**/Value")->Get<Engine::Label>()->text;
        std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
        return std::stoi(digits);
    };
    const int32_t before = shown();
    Testers::LevelCheatService(phone.Services()).Win();
    int32_t latest = 0;
    for (int frame = 0; frame < 360; ++frame) {
        if (frame == 60) phone.Application().windowEvent.Fire(Engine::Drawing::PauseEvent{true});
        if (frame == 61) phone.Application().windowEvent.Fire(Engine::Drawing::PauseEvent{false});
        phone.Wait(1.0 / 60);
        EXPECT_GE(shown(), latest) << frame;
        latest = shown();
    }
    EXPECT_GT(latest, before);
}

int32_t CoinsAfterAKilledWin(double secondsUntilKilled) {
    Phone phone;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.SkipTutorials();
    phone.Get<Services::Saves::UserDataService>().SavePlayerData();
    phone.Wait(0.5);
    phone.level = 7;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(4);
    const auto& progress = phone.Get<Services::Saves::UserDataService>().Data().userProgress;
    Testers::LevelCheatService(phone.Services()).Win();
    while (progress.currentLevel < 8) phone.Wait(0.01);
    phone.Wait(secondsUntilKilled);
    phone.Kill();
    phone.level.reset();
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Wait(4);
    return phone.Get<Services::Economy::CoinAwardService>().Balance().Value();
}

TEST(WinTest, AllCoinsOfAWinAreKeptIfTheGameIsKilled) {
    const int32_t coins = CoinsAfterAKilledWin(15);
    for (const double seconds : {0.03, 0.1, 1.0, 3.0}) EXPECT_EQ(CoinsAfterAKilledWin(seconds), coins) << seconds;
}

TEST(WinTest, TheNextButtonAppearsWhileTheKeyOfTheWinStreakStillFlies) {
    // The phone's clock starts on a Monday, but the win streak event only on Tuesday. So the server's
    // time is set to Wednesday.
    Phone phone([](Engine::Container& container) {
        Services::Time::InstallTestServerTime(
            container, [](Services::Time::TestServerTime& time) { time.shift = std::chrono::hours(60); });
    });
    phone.SavePlayerWithWonLevels(12);
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(4);
    phone.Get<Services::Saves::UserDataService>().Data().winStreakData.shouldShowWinStreakInfoPopup = false;
    Testers::LevelCheatService(phone.Services()).Win();
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::WinStreakWinPopup); });
    while (!phone.IsShown("Next")) phone.Wait(0.01);
    EXPECT_EQ(phone.TextOf("KeysText"), "0 / 1");
    EXPECT_EQ(phone.TextOf("StreakHint"), "One more win opens it");
    phone.Wait(2);
    EXPECT_EQ(phone.TextOf("KeysText"), "1 / 1");
    EXPECT_EQ(phone.TextOf("StreakHint"), "All the keys are there!");
}

TEST(StarterBoosterSelectionTest, ABoughtBoosterIsSelectedEvenIfTheLimitIsReached) {
    TestPlayer player;
    auto& save = player.Get<Services::Saves::UserDataService>().Data();
    auto& config = player.Get<Services::Configuration::StarterBoosterConfig>();
    save.userProgress.currentLevel = 50;
    save.starterBoosterData = {true, true, 1, 1};
    config.maxSelectableBoosters = 1;
    StarterBoosterSelection selection(player.stage->Services());

    selection.ToggleSelectedBooster(BoosterType::Magnet);
    selection.ToggleSelectedBooster(BoosterType::Hammer);
    EXPECT_EQ(selection.GetState(BoosterType::Magnet), BoosterState::Selected);
    EXPECT_EQ(selection.GetState(BoosterType::Hammer), BoosterState::Available);
    selection.ToggleSelectedBooster(BoosterType::Magnet);
    EXPECT_EQ(selection.GetState(BoosterType::Magnet), BoosterState::Available);

    selection.ToggleSelectedBooster(BoosterType::Magnet);
    EXPECT_TRUE(selection.TryPurchaseBooster(BoosterType::Hammer));
    EXPECT_EQ(selection.GetState(BoosterType::Hammer), BoosterState::Selected);
    selection.SavePendingAndSelectedBoosters();
    EXPECT_EQ(save.pendingStarterBoosterSelectionData.hammerSelectedSource, "briefing_purchase");

    // A player without hammers can buy one with coins. If there are too few coins, a player who has never paid can
    // watch an ad instead.
    save.starterBoosterData.hammerCardCount = 0;
    EXPECT_EQ(selection.GetState(BoosterType::Hammer), BoosterState::Coins);
    save.userProgress.coinsCount = 0;
    EXPECT_EQ(selection.GetState(BoosterType::Hammer), BoosterState::Rewarded);
    save.shopData.purchasedMade = true;
    EXPECT_EQ(selection.GetState(BoosterType::Hammer), BoosterState::Coins);
    EXPECT_FALSE(selection.TryPurchaseBooster(BoosterType::Hammer));

    // A booster cannot be deselected until its tutorial has been shown.
    save.starterBoosterData = {false, true, 1, 0};
    selection.SelectLockedBoosters();
    selection.ToggleSelectedBooster(BoosterType::Magnet);
    EXPECT_EQ(selection.GetState(BoosterType::Magnet), BoosterState::Selected);
}

TEST(StarterBoosterSelectionTest, ATapOnALockedBoosterShowsWhenItUnlocks) {
    TestPlayer player;
    player.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 8;
    player.Open(GameWindowsNames::StarterBoosterSelectionPopup);
    player.Wait(1);
    Engine::Object& hammer = *player.Find("Boosters").Children().back();
    const Engine::Drawing::Image before = player.application.DrawToImage();
    player.Tap(hammer);
    const Engine::Drawing::Image after = player.application.DrawToImage();
    const Engine::Rect tooltip = hammer.Find("Tooltip")->Get<Engine::Area>()->WindowRect();
    const int y = after.Height() - static_cast<int>(tooltip.At({0.5f, 0.5f}).y);
    int changes = 0;
    for (int x = 0; x < static_cast<int>(tooltip.width); ++x) {
        const int column = static_cast<int>(tooltip.x) + x;
        changes += !std::equal(after.At(column, y), after.At(column, y) + 3, before.At(column, y));
    }
    EXPECT_GT(changes, tooltip.width / 2) << "the tooltip must be in front of the popup";
    EXPECT_FALSE(tooltip.Overlaps(player.Find("Question").Get<Engine::Area>()->WindowRect()));
}

}
}
