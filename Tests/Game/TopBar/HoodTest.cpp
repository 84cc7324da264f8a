#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/TopBar/Hood.h"
#include "Game/TopBar/HoodCoinsCounter.h"
#include "Game/TopBar/HoodLivesCounter.h"
#include "Game/TopBar/HoodStarsCounter.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::TopBar {
namespace {

using namespace Services::TopBar;
using enum HoodCounterId;

struct LivesStandIn : Services::Lives::ILivesService,
                      Services::Lives::ILimitLifeTimeLeftProvider,
                      Services::Lives::IInfiniteLivesTimeLeftProvider {
    int32_t lives = 5;
    int32_t most = 5;
    float infiniteSeconds = 0;
    float secondsToNextLife = 1742;

    bool IsEnable() const override { return true; }
    bool HasAtLeastOneLife() const override { return lives > 0; }
    int32_t CurrentLives() const override { return lives; }
    bool AreLivesFull() const override { return lives >= most; }
    bool HasInfinityLives() const override { return infiniteSeconds > 0; }
    Engine::UtcTime GetUtcTimeAtFullLivesRestored() const override { return {}; }
    bool TrySpendLife() override {
        if (lives == 0) return false;
        --lives;
        OnLifeSpent.Fire();
        return true;
    }
    void AddInfiniteLivesFor(int32_t durationInSeconds) override {
        infiniteSeconds += static_cast<float>(durationInSeconds);
        OnInfiniteLivesApplied.Fire();
    }
    bool LifeRestoreByCurrencyEnable() const override { return true; }
    int32_t GetPurchaseByCurrencyPrice() const override { return 100; }
    bool TryPurchaseLife(bool) override {
        if (AreLivesFull()) return false;
        ++lives;
        OnLifeRestored.Fire();
        return true;
    }
    bool LifeRestoreByAdsEnable() const override { return true; }
    Engine::Task<bool> TakeLifeByAdsAsync() override { co_return TryPurchaseLife(false); }
    bool HasAdsRestoreLimit() override { return true; }
    int32_t MaxAdsPurchasingLimit() override { return 5; }
    int32_t CurrentAdsUsedInDayAmount() override { return 2; }
    bool OfferBannersAvailable() const override { return false; }

    float SecondsUntilRestoreNextLife() const override { return secondsToNextLife; }
    float SecondsUntilEnd() const override { return infiniteSeconds; }
};

struct HoodTest : testing::Test {
    HoodTest() {
        player.Open(GameWindowsNames::Hood);
        player.Wait(0.5);
    }
    ~HoodTest() override { EXPECT_THAT(player.Problems(), testing::IsEmpty()); }

    bool IsVisible(HoodCounterId counter) {
        auto* view = hood.GetCounterView(counter);
        return view && view->Owner().Find("Layout")->IsActive();
    }
    std::string Says(HoodCounterId counter) {
        return hood.GetCounterView(counter)->Owner().Find("**/Value")->Get<Label>()->text;
    }

    TestPlayer player{[](Engine::Container& container) {
        Register<LivesStandIn, Services::Lives::ILivesService, Services::Lives::ILimitLifeTimeLeftProvider,
                 Services::Lives::IInfiniteLivesTimeLeftProvider>(container);
    }};
    HoodService& hood = player.Get<HoodService>();
    HoodAccessService& accesses = player.Get<HoodAccessService>();
};

TEST_F(HoodTest, TheNewestAccessDecidesWhichCountersAreShown) {
    EXPECT_TRUE(IsVisible(Coins) && IsVisible(Lives));
    HoodAccess level = accesses.AccessFrom(GameWindowsNames::PuzzleEventBackground);
    HoodAccess popup = accesses.Access("popup");
    EXPECT_FALSE(IsVisible(Coins) || IsVisible(Lives));
    popup.ShowCounter(Coins);
    popup.HighlightCounter(Lives);
    EXPECT_TRUE(IsVisible(Coins));
    EXPECT_FALSE(hood.IsHighlighted(Lives)) << "a hidden counter is not highlighted";
    level.Dispose();
    EXPECT_TRUE(IsVisible(Coins) && IsVisible(Lives));
    EXPECT_TRUE(hood.IsHighlighted(Lives));
    popup.Dispose();
    EXPECT_TRUE(IsVisible(Coins));
    EXPECT_FALSE(hood.IsHighlighted(Lives));
    popup.HideCounter(Coins);
    EXPECT_TRUE(IsVisible(Coins)) << "requests of a disposed access have no effect";
}

TEST_F(HoodTest, NewStarsAreCountedWhenTheyArriveOrAfterTwoSeconds) {
    using Services::Inventory::InventoryElements::Stars;
    auto& inventory = player.Get<Services::Inventory::InventoryService>();
    auto& shown = player.Get<DisplayedStars>();
    inventory.Add(Stars, 10);
    player.Wait(3);
    inventory.Add(Stars, 5);
    EXPECT_EQ(shown.Value().Value(), 10);
    shown.ShowArrived();
    EXPECT_EQ(shown.Value().Value(), 15);
    inventory.Add(Stars, 5);
    player.Wait(1);
    EXPECT_EQ(shown.Value().Value(), 15);
    player.Wait(2);
    EXPECT_EQ(shown.Value().Value(), 20);
    inventory.TrySpend(Stars, 12);
    EXPECT_EQ(shown.Value().Value(), 8);
    {
        const auto held = shown.HoldNew();
        inventory.Add(Stars, 5);
        player.Wait(10);
        EXPECT_EQ(shown.Value().Value(), 8) << "new stars are not shown until `held` is destroyed";
    }
    player.Wait(0.1);
    EXPECT_EQ(shown.Value().Value(), 13);
}

TEST_F(HoodTest, FullScreenWindowsHideTheCountersOfTheMainScreen) {
    HoodAccess home = accesses.AccessFrom(WindowsNames::MainWindow);
    player.Wait(0.5);
    ASSERT_TRUE(IsVisible(Coins) && IsVisible(Lives) && IsVisible(Stars));
    for (const auto& screen : {GameWindowsNames::DiggingScreen, GameWindowsNames::WeekendRaceTable,
                               GameWindowsNames::WinStreakMainScreen, GameWindowsNames::PuzzleEventBackground}) {
        HoodAccess above = accesses.AccessFrom(screen);
        player.Wait(0.5);
        EXPECT_FALSE(IsVisible(Coins) || IsVisible(Lives) || IsVisible(Stars)) << screen.ToString();
    }
}

TEST_F(HoodTest, ACounterDisappearsAfterItsDelayWhenItsAccessEnds) {
    HoodAccess level = accesses.Access("level");
    level.HideCounter(Coins);
    {
        HoodAccess flight = accesses.Access("flight");
        flight.HideCounter(Coins, true, 1.0f);
        flight.ShowCounter(Coins, true);
        flight.HighlightCounter(Coins, {}, 0.5f);
        player.Wait(0.4);
        EXPECT_TRUE(IsVisible(Coins));
    }
    EXPECT_TRUE(hood.IsHighlighted(Coins));
    player.Wait(0.7);
    EXPECT_FALSE(hood.IsHighlighted(Coins));
    EXPECT_TRUE(IsVisible(Coins));
    player.Wait(0.4);
    EXPECT_TRUE(IsVisible(Coins)) << "the counter is still shrinking";
    player.Wait(0.3);
    EXPECT_FALSE(IsVisible(Coins));
}

TEST_F(HoodTest, ACounterRequestedAgainDuringItsRemovalIsKept) {
    auto* coins = hood.GetCounterView(Coins);
    hood.DestroyCounter(Coins, true, 0.5f);
    player.Wait(0.3);
    hood.CreateCounter(Coins);
    player.Wait(1);
    EXPECT_EQ(hood.GetCounterView(Coins), coins);

    HoodAccess tutorial = accesses.Access("tutorial");
    tutorial.ShowCounter(Coins, true);
    tutorial.DestroyCounter(Coins);
    player.Wait(0.1);
    EXPECT_EQ(hood.GetCounterView(Coins), nullptr);
    tutorial.Dispose();
    EXPECT_TRUE(IsVisible(Coins));
    EXPECT_EQ(hood.GetCounterView(Coins)->Owner().SiblingIndex(), 0u) << "the coins are always the first counter";

    hood.DestroyCounter(Coins, true);
    player.Wait(0.1);
    EXPECT_TRUE(IsVisible(Coins)) << "the counter is still shrinking";
    player.Wait(0.3);
    EXPECT_EQ(hood.GetCounterView(Coins), nullptr);
}

TEST_F(HoodTest, OnlyTheNewestAccessControlsTheNavigationBar) {
    const auto& bar = player.Get<Services::NavigationBar::NavigationBarPresence>().Look();
    HoodAccess shop = accesses.AccessFrom(GameWindowsNames::ShopView);
    EXPECT_TRUE(bar.isShown && bar.isInteractable);
    HoodAccess popup = accesses.Access("popup");
    EXPECT_TRUE(bar.isShown && !bar.isInteractable);
    HoodAccess level = accesses.AccessFrom(GameWindowsNames::PuzzleEventBackground);
    EXPECT_FALSE(bar.isShown);
}

TEST_F(HoodTest, TheNumberOfCoinsRisesStepByStep) {
    player.Get<Services::Inventory::InventoryService>().Add(Services::Inventory::InventoryElements::Coins, 7550);
    player.Wait(0.2);
    EXPECT_GT(Says(Coins), "2 450");
    EXPECT_LT(Says(Coins), "9 999");
    player.Wait(0.5);
    EXPECT_EQ(Says(Coins), "10 000");
}

TEST_F(HoodTest, FlyingCoinsAreAddedAsTheyLand) {
    auto& coins = dynamic_cast<HoodCoinsCounterView&>(*hood.GetCounterView(Coins));
    const auto win = [&] {
        player.Get<Services::Inventory::InventoryService>().Add(Services::Inventory::InventoryElements::Coins, 1000);
    };
    win();
    for (const char* number : {"2 700", "2 950", "3 200", "3 450"}) {
        coins.OnCoinLanded(4);
        player.Wait(0.15);
        EXPECT_EQ(Says(Coins), number);
    }
    coins.SetAddCoinsActive(false);
    win();
    coins.OnCoinLanded(4);
    coins.SetAddCoinsActive(false);
    player.Wait(0.15);
    EXPECT_EQ(Says(Coins), "4 450") << "at the end of the flight, the number includes all coins";

    // If the counter already shows the whole balance when the first coin lands, the number does not change.
    win();
    player.Wait(1);
    coins.OnCoinLanded(4);
    player.Wait(0.15);
    EXPECT_EQ(Says(Coins), "5 450");
}

TEST_F(HoodTest, ALongNumberDoesNotMoveTheCounters) {
    const auto places = [&] {
        std::vector<Engine::Vector2> all;
        for (const auto id : {Coins, Lives})
            all.push_back(hood.GetCounterView(id)->IncrementAnimationTarget().WorldPosition());
        return all;
    };
    const auto before = places();
    const auto& pill = *hood.GetCounterView(Coins)->Owner().Find("**/Button")->Get<Engine::Area>();
    const float width = pill.LocalRect().width;
    player.Get<Services::Inventory::InventoryService>().Add(Services::Inventory::InventoryElements::Coins, 1234567);
    player.Wait(1);
    EXPECT_GT(pill.LocalRect().width, width) << "the button grows with the number";
    EXPECT_EQ(places(), before);
}

struct LivesCounterTest : HoodTest {
    bool Shows(const std::string& part) { return hood.GetCounterView(Lives)->Owner().Find("**/" + part)->IsActive(); }
    std::string OnHeart() { return hood.GetCounterView(Lives)->Owner().Find("**/IconValue")->Get<Label>()->text; }
    void Tap() { player.Tap(*hood.GetCounterView(Lives)->Owner().Find("**/Button")); }

    LivesStandIn& lives = player.Get<LivesStandIn>();
    Velmora::Layers::LayerCommunicatorService& layers = player.Get<Velmora::Layers::LayerCommunicatorService>();
};

TEST_F(LivesCounterTest, TheCounterShowsTheLivesAndTheTimeUntilTheNextOne) {
    EXPECT_EQ(OnHeart(), "5");
    EXPECT_TRUE(Shows("Full") && !Shows("Value") && !Shows("AddIcon"));
    lives.TrySpendLife();
    EXPECT_EQ(OnHeart(), "5") << "the number only changes during the heart's animation";
    player.Wait(0.2);
    EXPECT_EQ(OnHeart(), "4");
    EXPECT_TRUE(!Shows("Full") && Shows("Value") && Shows("AddIcon"));
    EXPECT_EQ(Says(Lives), "29:02");

    lives.AddInfiniteLivesFor(3600);
    EXPECT_TRUE(Shows("Infinity") && Shows("Value") && !Shows("AddIcon") && !Shows("IconValue"));
    EXPECT_EQ(Says(Lives), "01:00:00");
    lives.infiniteSeconds = 0;
    lives.OnInfiniteLivesFinished.Fire();
    EXPECT_TRUE(!Shows("Infinity") && Shows("IconValue"));
}

TEST_F(LivesCounterTest, TheCounterChangesWhenFlyingLivesHaveLanded) {
    using Services::LayerCommunication::LivesCounterRewardFlightEvent;
    layers.Send(LivesCounterRewardFlightEvent{true});
    lives.AddInfiniteLivesFor(60);
    EXPECT_FALSE(Shows("Infinity"));
    layers.Send(LivesCounterRewardFlightEvent{false});
    EXPECT_TRUE(Shows("Infinity"));
}

TEST_F(LivesCounterTest, ATapShowsATooltip) {
    Tap();
    EXPECT_TRUE(Shows("FullLives"));
    Tap();
    EXPECT_FALSE(Shows("FullLives")) << "a second tap closes the tooltip";
    lives.AddInfiniteLivesFor(60);
    Tap();
    EXPECT_TRUE(Shows("InfiniteLives"));
    player.Wait(4);
    EXPECT_FALSE(Shows("Tooltip")) << "the tooltip closes by itself";
}

}
}
