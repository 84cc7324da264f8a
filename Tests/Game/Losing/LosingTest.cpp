#include <gtest/gtest.h>

#include <cmath>
#include <random>

#include "Game/Board/Table/BoardView.h"
#include "Game/Flow/DesktopAds.h"
#include "Game/Services/Connections/Analytics/ContextJson.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Saves/Records/Lives.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Economy/ItemPriceProvider.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Services/Player/Lives/ILivesService.h"
#include "Game/Services/Player/Revive/IReviveProgressLossBuilder.h"
#include "Game/Services/Player/Revive/ReviveMovesOffer.h"
#include "Game/Services/Trade/Ads/InstantAds.h"
#include "Game/Session/PlayedLevel.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game {
namespace {

using namespace Services::LayerCommunication;
using namespace Services::Windows;
namespace Elements = Services::Inventory::InventoryElements;

// A player with lives and coins in a level that can be lost.
class Loser : public Phone {
public:
    enum class StarterBoosters : bool { No, Yes };
    explicit Loser(int32_t coins = 1000, StarterBoosters boosters = StarterBoosters::No,
                   std::function<void(Engine::Container&)> change = {})
        : Phone(std::move(change)), m_boosters(boosters) {
        Start();
        WaitFor(WindowsNames::GameplayWindow);
        Wait(4);
        LeaveLevel();
        SkipTutorials();
        WaitFor(WindowsNames::MainWindow);
        Get<Services::Configuration::StarterBoosterConfig>().enable = false;
        Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 12;
        Get<Services::Inventory::InventoryService>().Add(Elements::Coins, coins - Coins());
        Begin();
    }

    void Begin() {
        Get<Services::Configuration::StarterBoosterConfig>().enable = m_boosters == StarterBoosters::Yes;
        Press("Play");
        if (m_boosters == StarterBoosters::Yes) return;  // the level begins after the choice of boosters
        WaitForLevel();
    }
    void WaitForLevel() {
        WaitFor(WindowsNames::GameplayWindow);
        Wait(4);
    }

    void Lose(Core::LoseReason reason = Core::LoseReason::StepsOver) {
        Get<Velmora::Layers::LayerCommunicatorService>().Send(GameplayControllerLoseEvent{reason});
    }
    void RunOutOfMoves() {
        Testers::LevelCheatService(Services()).SetMovesLeft(1);
        Wait(0.3);
        Board::BoardView* board = nullptr;
        Application().world.Root().ForEach<Board::BoardView>([&](Board::BoardView& found) { board = &found; });
        const auto place = board->camera->ToScreen(board->stock->pile->Owner().WorldPosition());
        // The drawn card may be a booster. That costs no move, so the player taps again.
        for (int taps = 0; taps < 5 && OpenWindows() == "GameplayWindow"; ++taps) {
            Application().touches.Down(0, place);
            Wait(0.1);
            Application().touches.Up(0, place);
            Wait(2);
        }
        WaitUntil([&] { return OpenWindows() == "GameplayWindow LoseWindow"; });
        Wait(1);
    }

    int32_t Coins() { return Get<Services::Inventory::InventoryService>().Get(Elements::Coins).count; }
    int32_t Lives() { return Get<Services::Lives::ILivesService>().CurrentLives(); }
    bool IsHeaderInSight() {
        Application().interface.LayOut();
        return Application().world.Root().Find("Layers/**/Steps")->Get<Engine::Area>()->WindowRect().Min().y < 1920;
    }
    std::string Moves() {
        Wait(1.5);  // until the number has stopped changing
        return TextOf("Steps");
    }

private:
    StarterBoosters m_boosters;
};

TEST(LosingTest, ARestartDealsTheSameCardsAndIsCounted) {
    Loser player;
    const auto cards = [&] {
        std::vector<std::string> lying;
        for (const auto& card : player.Get<Session::CurrentLevel>().level->CurrentState().layout.allCards) {
            lying.push_back(card.cardID + std::to_string(static_cast<int>(card.containerType)) + "/" +
                            std::to_string(card.containerIdx) + "/" + std::to_string(card.positionInContainer));
        }
        std::ranges::sort(lying);
        return lying;
    };
    auto& difficulty = player.Get<Services::Saves::UserDataService>().Data<Services::Saves::UserDynamicDifficultyData>();
    difficulty = {.startLevel = 12, .progress = std::vector<int32_t>(10), .restartProgressCount = std::vector<int32_t>(10)};
    const auto dealt = cards();
    player.RunOutOfMoves();
    EXPECT_NE(cards(), dealt);
    player.Press("Panel/GiveUp");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
    player.Wait(1);
    player.Press("Panel/TryAgain");
    player.WaitForLevel();
    EXPECT_EQ(cards(), dealt);
    EXPECT_EQ(difficulty.restartProgressCount->front(), 1) << "restarts make the next levels easier";
}

// The button that gives up the level may appear right where the player is tapping the stock.
TEST(LosingTest, AWindowThatOpensByItselfIgnoresTapsForAMoment) {
    Loser player;
    player.Lose();
    for (const std::string window : {"LoseWindow", "LevelFailedPopup"}) {
        player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow " + window; });
        player.Press("Panel/Close");
        player.Wait(1);
        ASSERT_EQ(player.OpenWindows(), "GameplayWindow " + window);
        player.Press("Panel/Close");
    }
    player.WaitFor(WindowsNames::MainWindow);

    // With infinite lives, giving up opens the choice of boosters.
    player.Begin();
    player.Get<Services::Lives::ILivesService>().AddInfiniteLivesFor(3600);
    player.RunOutOfMoves();
    player.Get<Services::Configuration::StarterBoosterConfig>().enable = true;
    player.Press("Panel/GiveUp");
    player.WaitUntil([&] { return player.IsOpen(GameWindowsNames::StarterBoosterSelectionPopup); });
    player.Press("Panel/Close");
    player.Wait(1);
    EXPECT_TRUE(player.IsOpen(GameWindowsNames::StarterBoosterSelectionPopup));
}

TEST(LosingTest, OnlyPlayersWhoHaveSeenAButtonPressIt) {
    // The times of taps in the place of the button, in seconds after it appears.
    struct Person {
        const char* name;
        std::vector<double> taps;
        bool presses;
    };
    std::vector<Person> people{
        {"looks first, and tries again if nothing happens", {0.6, 1.1}, true},
        {"also tapped this place before", {-0.2, 0.6, 1.1}, true},
        {"taps too early, and tries again every half second", {0.1, 0.6, 1.1}, true},
        {"taps too early, and tries again every second", {0.1, 1.1, 2.1}, true},
        {"draws cards, and stops on seeing the window", {-1.2, -0.6, 0, 0.6}, false},
        {"hammers", {}, false},
    };
    for (int i = -4; i < 45; ++i) people.back().taps.push_back(i / 3.0);

    for (const char* button : {"Panel/Buy", "Panel/GiveUp"}) {
        double delay = 0;  // from the loss until the button appears
        Engine::Vector2 place;
        {
            Loser player;
            const double start = player.Now();
            player.Lose();
            const auto find = [&] { return player.Application().world.Root().Find("Layers/**/" + std::string(button)); };
            while (!find()) player.Wait(0.01);
            delay = player.Now() - start;
            player.Wait(1);
            place = find()->Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
        }
        for (const Person& person : people) {
            Loser player;
            const double appears = player.Now() + 2;
            const auto waitUntil = [&](double time) { player.Wait(time - player.Now()); };
            bool isLost = false;
            for (const double tap : person.taps) {
                if (!isLost && tap > -delay) {
                    waitUntil(appears - delay);
                    player.Lose();
                    isLost = true;
                }
                waitUntil(appears + tap);
                player.Application().touches.Down(0, place);
                player.Wait(0.08);
                player.Application().touches.Up(0, place);
            }
            player.Wait(1);
            EXPECT_EQ(!player.IsOpen(GameWindowsNames::LoseWindow), person.presses) << person.name << ", " << button;
        }
    }
}

TEST(LosingTest, APlayerWhoKeepsTappingWhileTheLevelIsLostSpendsNoCoins) {
    Loser player(3000);
    player.Lose();
    player.WaitUntil([&] { return player.IsOpen(GameWindowsNames::LoseWindow); });
    player.Wait(1);
    const auto* button = player.Application().world.Root().Find("Layers/**/Panel/Buy");
    const auto place = button->Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
    player.Press("Panel/Buy");
    player.WaitFor(WindowsNames::GameplayWindow);
    player.Wait(1);
    const int32_t coins = player.Coins();
    const auto tap = [&] {
        player.Application().touches.Down(0, place);
        player.Wait(0.05);
        player.Application().touches.Up(0, place);
        player.Wait(0.15);
    };
    player.Lose();
    while (!player.IsOpen(GameWindowsNames::LoseWindow)) tap();
    for (int i = 0; i < 50; ++i) tap();
    EXPECT_EQ(player.Coins(), coins);
    player.Wait(1);
    tap();
    player.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_LT(player.Coins(), coins) << "after a pause the button can be pressed";
}

TEST(LosingTest, ALostLevelContinuesWithMoreMovesOrCostsALife) {
    Loser player(2500);
    player.RunOutOfMoves();
    EXPECT_FALSE(player.IsHeaderInSight()) << "the coin counter is shown in its place";
    player.Press("Panel/Buy");
    player.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(player.Coins(), 1500);
    EXPECT_EQ(player.Moves(), "10");
    EXPECT_TRUE(player.IsHeaderInSight());

    player.RunOutOfMoves();
    player.Press("Panel/Rewarded");
    player.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(player.Coins(), 1500);
    EXPECT_EQ(player.Moves(), "5");
    EXPECT_EQ(player.Lives(), 5);

    player.RunOutOfMoves();
    player.Press("Panel/Buy");
    player.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(player.Coins(), 0);
    player.RunOutOfMoves();
    player.Press("Panel/Buy");
    player.Wait(1);
    EXPECT_EQ(player.OpenWindows(), "GameplayWindow LoseWindow ShopView");
    player.Press("Safe/Close");
    player.Wait(1);
    EXPECT_EQ(player.OpenWindows(), "GameplayWindow LoseWindow");

    player.Press("Panel/GiveUp");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
    player.Wait(1);
    EXPECT_EQ(player.Lives(), 4);
    player.Press("Panel/TryAgain");
    player.WaitForLevel();
    EXPECT_EQ(player.Lives(), 4);

    player.RunOutOfMoves();
    player.Press("Panel/Close");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
    player.Wait(1);
    player.Press("Panel/Home");
    player.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(player.Lives(), 3);
    EXPECT_EQ(player.Coins(), 0);
    EXPECT_TRUE(player.errors.empty()) << player.errors.front();
}

TEST(LosingTest, AMoveWhileTheNewMovesAreCountedUpShowsAtOnce) {
    Loser player(1000);
    player.RunOutOfMoves();
    player.Press("Panel/Buy");
    player.WaitUntil([&] { return player.TextOf("Steps") != "0"; });
    Testers::LevelCheatService(player.Services()).SetMovesLeft(7);
    EXPECT_EQ(player.Moves(), "7");
}

TEST(LosingTest, AWatchedVideoIsRewardedEvenIfAnotherButtonWasPressed) {
    for (const std::string touched : {"Coins/**/Button", "Panel/Buy"}) {
        SCOPED_TRACE(touched);
        Loser player(1000, Loser::StarterBoosters::No, [](Engine::Container& container) {
            Flow::InstallDesktopAds(container, Platform::MaxStandIn::Supply::Plenty);
        });
        player.RunOutOfMoves();
        player.Press("Panel/Rewarded");
        player.Press(touched);
        player.Wait(7);
        player.Press("HouseAd/Panel/Close");
        player.Wait(1);
        if (player.IsOpen(GameWindowsNames::ShopView)) player.Press("Safe/Close");
        player.WaitFor(WindowsNames::GameplayWindow);
        EXPECT_EQ(player.Moves(), "5");
        EXPECT_EQ(player.Coins(), 1000);
    }
}

TEST(LosingTest, AJokerOnlyCostsCoinsIfThePlayerOwnsNone) {
    for (const int32_t jokers : {1, 0}) {
        SCOPED_TRACE(jokers);
        Loser player;
        auto& owned = player.Get<Services::Saves::UserDataService>().Data().userProgress.boosterWildJokerCount;
        owned = jokers;
        player.Lose(Core::LoseReason::MovesBlocked);
        player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow NoMovesPopupV2"; });
        player.Wait(1);
        EXPECT_EQ(player.IsShown("Panel/Rewarded"), jokers == 0);
        player.Press("Panel/Buy");
        player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow WildJokerSelectionPopup"; });
        player.Wait(0.5);
        player.Press("Stacks/StackButton");
        player.WaitFor(WindowsNames::GameplayWindow);
        EXPECT_EQ(player.Coins(), jokers > 0 ? 1000 : 700);
        EXPECT_EQ(owned, 0);
    }
}

TEST(LosingTest, APlayerWithoutLivesCanBuyALifeAndPlayOn) {
    Loser player;
    for (int lives = 4; lives >= 0; --lives) {
        player.RunOutOfMoves();
        player.Press("Panel/GiveUp");
        player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
        player.Wait(1);
        EXPECT_EQ(player.Lives(), lives);
        player.Press("Panel/TryAgain");
        if (lives > 0) player.WaitForLevel();
    }
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow NeedMoreLivesPopup"; });
    player.Wait(1);
    player.Press("Panel/GetByCurrency");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
    player.Wait(1);
    EXPECT_EQ(player.Lives(), 1);
    EXPECT_EQ(player.Coins(), 800);
    EXPECT_TRUE(player.TextOf("Scene/Text").starts_with("Lives: 1")) << "the player has bought this life, not lost one";
    player.Press("Panel/TryAgain");
    player.WaitForLevel();

    player.RunOutOfMoves();
    player.Press("Panel/GiveUp");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
    player.Wait(1);
    player.Press("Panel/TryAgain");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow NeedMoreLivesPopup"; });
    player.Wait(1);
    player.Press("Panel/Close");
    player.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(player.Lives(), 0);
    EXPECT_TRUE(player.errors.empty()) << player.errors.front();
}

TEST(LosingTest, ThePopupAfterALossShowsTheCurrentNumberOfLives) {
    Loser player;
    auto& isChoosingBoosters = player.Get<Services::Configuration::StarterBoosterConfig>().enable;
    const auto expectLives = [&](const std::string& window, const std::string& text) {
        player.RunOutOfMoves();
        isChoosingBoosters = window != "LevelFailedPopup";
        player.Press("Panel/GiveUp");
        player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow " + window; });
        EXPECT_EQ(player.IsShown("Heart/Whole"), !isChoosingBoosters)
            << "only one of the windows shows how the heart breaks";
        player.Wait(1);
        EXPECT_TRUE(player.IsShown("Heart/Broken"));
        EXPECT_TRUE(player.TextOf(text).starts_with("One life lost, 4 left.")) << player.TextOf(text);
        EXPECT_TRUE(player.Get<Services::Lives::ILivesService>().TryPurchaseLife(true));
        EXPECT_TRUE(player.TextOf(text).starts_with("Lives: 5")) << player.TextOf(text);
        EXPECT_FALSE(player.IsShown("Heart/Less/Badge"));
    };
    expectLives("LevelFailedPopup", "Scene/Text");
    player.Press("Panel/TryAgain");
    player.WaitForLevel();
    expectLives("StarterBoosterSelectionPopupFailLevel", "Panel/Question");
}

TEST(LosingTest, ThePopupAfterALossHidesTheBannerEvenIfItShowsNoOffer) {
    TestPlayer player;
    player.Get<Services::Configuration::LivesConfig>().showOfferBanner = false;
    auto& ads = player.Get<Services::Ads::InstantAds>();
    ads.ShowBanner();
    player.Open(GameWindowsNames::LevelFailedPopup, LevelFailedPopupPayload());
    EXPECT_FALSE(ads.isBannerShown);
}

// The first question names the lost event progress, the second one the lost life.
TEST(LosingTest, ARestartFromThePauseDoesNotAskTheSameQuestionTwice) {
    struct StreakLoss : Services::Revive::IReviveProgressLossBuilder {
        std::vector<AreYouSureProgressLossData> Build() override {
            return {{AreYouSureProgressDataType::WinStreakEvent, "2/4"}};
        }
    };
    Loser player(1000, Loser::StarterBoosters::No, [](Engine::Container& container) {
        container.Single<Services::Revive::IReviveProgressLossBuilder>(
            [](Engine::Container&) { return std::make_unique<StreakLoss>(); });
    });
    player.Press("Pause");
    player.Wait(1);
    player.Press("TryAgain");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow AreYouSureGeneralPopup"; });
    player.Wait(1);
    EXPECT_EQ(player.TextOf("Panel/Ribbon"), "Give up now?");
    for (int tap = 0; tap < 5; ++tap) player.Press("Panel/GiveUp");
    EXPECT_EQ(player.Lives(), 5) << "quick taps do not confirm the lost life";
    player.Wait(1);
    EXPECT_EQ(player.TextOf("Panel/Ribbon"), "Restart?");
    EXPECT_EQ(player.TextOf("Panel/GiveUp"), "Restart");
    player.Press("Panel/GiveUp");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
    EXPECT_EQ(player.Lives(), 4);
}

TEST(LosingTest, APlayerWhoDoesNotRestartIsReportedToAnalytics) {
    using enum LevelRestartConfirmationStartState;
    TestPlayer player;
    player.Get<Velmora::Analytics::AnalyticsCoreSettings>().invokedEventInfo = true;
    std::string click;
    const auto listening =
        player.Get<Velmora::Analytics::IAnalyticsEventInfoInvoker>().EventInvoked.Subscribe([&](const auto& event) {
            if (event.name == "g_popup_click") click += Services::Analytics::WriteContext(event.parameters);
        });
    for (const auto& [warning, screen] :
         {std::pair(WinStreak, "winstreak_are_you_sure"), {LifeLost, "lives_are_you_sure"}}) {
        click.clear();
        player.Open(GameWindowsNames::LevelRestartConfirmationPopup, LevelRestartConfirmationPayload{warning});
        player.Press("Continue");
        EXPECT_NE(click.find(screen), std::string::npos) << click;
        EXPECT_NE(click.find("\"close\""), std::string::npos) << click;
    }
}

TEST(LosingTest, PlayersCanGoOnIfTheConfigurationAllowsNoLives) {
    Loser player;
    player.Get<Services::Configuration::LivesConfig>().maxAmount = 0;
    player.Get<Services::Saves::UserDataService>().Data<Services::Saves::LivesData>().currentLives = 0;
    player.RunOutOfMoves();
    player.Press("Panel/GiveUp");
    player.WaitForLevel();
    player.LeaveLevel();
    player.WaitFor(WindowsNames::MainWindow);
    player.Begin();
}

TEST(LosingTest, BoostersAreHiddenWhileTheLoseWindowIsOpen) {
    Loser player;
    const auto* hint = player.Application().world.Root().Find("Layers/**/Boosters/**/Hint");
    ASSERT_TRUE(hint);
    const float place = hint->WorldPosition().y;
    player.RunOutOfMoves();
    player.Wait(0.5);
    EXPECT_LT(hint->WorldPosition().y, 0);
    player.Press("Panel/Buy");
    player.WaitFor(WindowsNames::GameplayWindow);
    player.Wait(1);
    EXPECT_EQ(hint->WorldPosition().y, place);
}

TEST(LosingTest, TheReviveOfferCostsAtLeastAsMuchAsTheBuyButtonAndGivesMoreMoves) {
    Loser player;
    const auto& offer = player.Get<Services::Configuration::RevivesMovesOfferConfig>();
    const auto& button = player.Get<Services::Configuration::SoftCurrencyConfig>().outOfMoves;
    const double dearest = button.price * std::pow(button.coefficient, button.countOfMultiplay);
    EXPECT_GE(offer.reviveOfferCoinsCost, dearest);
    EXPECT_FALSE(offer.notPaidReviveOfferTypeRv || offer.paidReviveOfferTypeRv) << "the offer must not be sold for a video";
    for (int32_t cards = offer.reviveOfferMinMoves + 1; cards < 60; ++cards) {
        EXPECT_GT(Services::Revive::CalculateReviveMoves(offer, cards),
                  player.Get<Services::Configuration::BoosterConfig>().amountMovesRevive);
    }
}

TEST(LosingTest, AnInterruptedPurchaseOfMovesIsCompleteOrDidNotHappen) {
    for (const double after : {0.0, 0.02, 0.05, 0.1, 0.2, 0.4, 1.0}) {
        SCOPED_TRACE(after);
        Loser player;
        player.RunOutOfMoves();
        player.Press("Panel/Buy");
        player.Wait(after);
        player.Kill();
        player.Start();
        player.WaitFor(WindowsNames::MainWindow);
        player.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
        player.Press("Play");
        player.WaitUntil([&] { return player.OpenWindows().starts_with("GameplayWindow"); });
        player.Wait(5);
        const bool isPaid = player.Coins() == 0;
        EXPECT_EQ(player.Coins(), isPaid ? 0 : 1000);
        EXPECT_EQ(player.Moves(), isPaid ? "10" : "0");
        EXPECT_EQ(player.OpenWindows(), isPaid ? "GameplayWindow" : "GameplayWindow LoseWindow");
    }
}

// Presses random buttons and kills the game now and then.
TEST(LosingTest, APlayerWhoLosesRepeatedlyIsNeverStuck) {
    std::mt19937 random(7);
    const auto pick = [&](std::vector<std::string> buttons) { return "Panel/" + buttons[random() % buttons.size()]; };
    Loser player(3000, Loser::StarterBoosters::Yes);
    player.Wait(3);
    int32_t coins = player.Coins();
    std::string story;
    for (int step = 0; step < 80; ++step) {
        const std::string window = player.OpenWindows();
        const auto pay = [&](int32_t price) { coins -= coins >= price ? price : 0; };
        std::string button;
        if (window == "MainWindow") {
            button = "Play";
        } else if (window == "GameplayWindow") {
            player.Wait(4);
            player.RunOutOfMoves();
        } else if (window.ends_with("LoseWindow")) {
            button = pick({"Buy", "Buy", "Rewarded", "GiveUp", "Close"});
            if (button == "Panel/Buy") {
                pay(player.Get<Services::Economy::ItemPriceProvider>().GetItemCostByType(
                    Services::Economy::CoinsPurchaseType::Moves));
            }
        } else if (window.ends_with("LevelFailedPopup")) {
            button = pick({"TryAgain", "TryAgain", "Home", "Close"});
        } else if (window.ends_with("NeedMoreLivesPopup")) {
            button = pick({"GetByCurrency", "GetByAds", "Close"});
            if (button == "Panel/GetByCurrency") {
                pay(player.Get<Services::Lives::ILivesService>().GetPurchaseByCurrencyPrice());
            }
        } else if (window.find("StarterBooster") != std::string::npos) {
            button = pick({"Play", "Play", "Close"});
        } else if (window.ends_with("ShopView")) {
            button = "Safe/Close";
        } else {
            FAIL() << "stuck in " << window << " after" << story;
        }
        if (!button.empty()) player.Press(button);
        player.Wait(3);
        if (step % 9 == 8) {
            player.Kill();
            player.Start();
            player.WaitFor(WindowsNames::MainWindow);
        }
        story +=
            "\n" + window + " " + button + " -> " + std::to_string(player.Coins()) + " " + std::to_string(player.Lives());
        ASSERT_EQ(player.Coins(), coins) << story;
    }
    EXPECT_TRUE(player.errors.empty()) << player.errors.front();
}

}
}
