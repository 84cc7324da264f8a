#include <gtest/gtest.h>

#include <random>

#include "Game/LiveOps/PuzzleEvent/PuzzleEventWidget.h"
#include "Game/Services/Content/Localization/LocalizationManager.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Session/LevelLifecycleService.h"
#include "Modules/Windows/NativeBackButton.h"
#include "Tests/Game/Flow/Balance.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace Services::Windows;
using namespace std::chrono;
using LiveOps::PuzzleEvent::PuzzleEventSystem;

// A player on a Friday, when the puzzle event runs. The default level is the first one in which it is unlocked.
class PuzzlePlayer {
public:
    explicit PuzzlePlayer(int32_t level = 16) {
        phone.SavePlayerWithWonLevels(level - 1, [](Services::Saves::UserData& save) {
            save.starterOfferData.finishReasonType = 1;
            save.cascadeEventsData.progressData.hasShownEntryFlow = true;
            save.cascadeEventsData.persistentData.hasShownBarUnlock = true;
        });
        phone.Start();
    }
    Services::Saves::UserData& Save() { return phone.Get<Services::Saves::UserDataService>().Data(); }
    PuzzleEventSystem& Puzzle() { return phone.Get<PuzzleEventSystem>(); }

    // Finds an object by its name, in the topmost window that contains it.
    Engine::Object& Find(const std::string& name) {
        for (const char* layer : {"Layers/Overlay", "Layers/Popup"}) {
            const auto windows = phone.Application().world.Root().Find(layer)->Children();
            for (size_t i = windows.size(); i-- > 0;) {
                if (auto* found = windows[i]->IsActive() ? windows[i]->Find("**/" + name) : nullptr) return *found;
            }
        }
        throw std::runtime_error("there is no object " + name);
    }
    void Press(const std::string& name) { phone.Press(Find(name)); }
    bool Sees(const Velmora::Windows::WindowId& window) { return phone.IsOpen(window); }

    // Whether the event's popup would open on the main screen.
    bool IsInvited() { return Puzzle().NeedShowMainFlowAsync().Take(); }
    void ComeHome() {
        phone.WaitUntil([&] { return phone.IsOpen(WindowsNames::MainWindow); });
        phone.WaitUntil([&] { return Puzzle().IsInitialized(); });
        phone.Wait(0.5);
    }
    void OpenFromItsButton() {
        phone.RunInBackground(phone.Get<LiveOps::PuzzleEvent::PuzzleEventWidget>().HandleTapAsync());
        phone.WaitUntil([&] { return Sees(GameWindowsNames::PuzzleEventBackground); });
        phone.Wait(1);
    }
    void GoBack() { phone.Get<Velmora::Windows::NativeBackButtonProvider>().NativeBackButtonPressed.Fire(); }

    Phone phone{[](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container, [](Services::Time::TestServerTime& time) {
            time.shift = sys_days(January / 9 / 2026) + hours(12) - time.frame.Clock().UtcNow();
        });
    }};
};

TEST(PuzzleEventVisitTest, AllPicturesCanBeCompletedByTaps) {
    PuzzlePlayer player;
    Phone& phone = player.phone;
    phone.WaitFor(WindowsNames::MainWindow);
    phone.WaitUntil([&] { return player.Puzzle().IsInitialized(); });
    EXPECT_TRUE(player.IsInvited());
    phone.RunInBackground(player.Puzzle().ShowMainFlowAsync());

    phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventWelcomePopupRewardView); });
    EXPECT_TRUE(player.Sees(GameWindowsNames::PuzzleEventBackground));
    phone.Wait(1);
    player.Press("Confirm");
    player.Press("Confirm");  // a second tap has no effect
    phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventTutorialPopupView); });
    EXPECT_EQ(player.Puzzle().TokensAmount(), 3);
    phone.Wait(1);
    player.Press("Confirm");
    phone.Wait(1);
    player.Press("Close");  // ignored, because the tutorial accepts only taps where its hand points
    EXPECT_TRUE(player.Sees(GameWindowsNames::PuzzleEventGalleryScreenView));
    phone.Press(*player.Find("Artworks").Children()[0]);
    phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventArtworkPopupView); });
    phone.Wait(2);
    phone.Press(*player.Find("Covers").Children()[0]);
    EXPECT_EQ(player.Puzzle().TokensAmount(), 0);
    phone.Wait(1.5);
    phone.Press(*player.Find("Covers").Children()[0]);  // the player has too few tokens to buy this part
    EXPECT_EQ(player.Find("Covers").Children().size(), 3);
    player.Puzzle().ChangeCurrency(3, 0);
    phone.Press(*player.Find("Covers").Children()[0]);
    EXPECT_EQ(player.Puzzle().TokensAmount(), 0);
    player.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);
    const auto hasDot = [&] {
        return phone.Get<Services::Widgets::WidgetStateWatcher>().TryGet("puzzle_event")->hasNotification;
    };
    EXPECT_FALSE(hasDot());

    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    phone.Press("Play");
    phone.WinLevel();
    EXPECT_TRUE(phone.IsShown("Puzzles")) << "the win screen shows the tokens";
    phone.Press("Next");
    phone.Wait(2);
    if (!phone.IsOpen(WindowsNames::MainWindow)) phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.WaitUntil([&] { return player.Puzzle().TokensAmount() == 6; });
    phone.WaitUntil(hasDot);

    // Adds the tokens of 24 more won levels, minus the 3 that the test has added above. Enough for all pictures.
    player.Puzzle().ChangeCurrency(24 * 6 - 3, 0);
    auto& progress = player.Save().userProgress;
    phone.Wait(2);
    const int32_t coins = progress.coinsCount, hints = progress.boosterHintCount, jokers = progress.boosterWildJokerCount;
    player.Puzzle().ShowGame();
    for (int picture = 0; picture < 4; ++picture) {
        if (picture > 0) {
            phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventGalleryScreenView); });
            phone.Wait(2);
            phone.Press(*player.Find("Artworks").Children()[static_cast<size_t>(picture)]);
        }
        phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventArtworkPopupView); });
        phone.Wait(1);
        EXPECT_TRUE(player.Find("PerWin").IsActive());
        while (!player.Find("Covers").Children().empty()) {
            phone.Press(*player.Find("Covers").Children()[0]);
            phone.Wait(1.2);
        }
        phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventRewardScreen); });
        phone.Wait(2);
        EXPECT_EQ(player.Puzzle().ArtworksComplete(), picture + 1);
        player.Press("TapCatcher");
    }
    phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventGalleryScreenView); });
    EXPECT_EQ(player.Puzzle().TokensAmount(), 3 + 25 * 6 - 150);
    EXPECT_EQ(progress.coinsCount, coins + 40 + 60 + 100 + 200);
    EXPECT_EQ(progress.boosterHintCount, hints + 1);
    EXPECT_EQ(progress.boosterWildJokerCount, jokers + 1);
    phone.Wait(2);
    phone.Press(*player.Find("Artworks").Children()[3]);
    phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventArtworkPopupView); });
    phone.Wait(1);
    EXPECT_FALSE(player.Find("PerWin").IsActive()) << "all pictures are complete, so wins bring no more tokens";
    player.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(PuzzleEventVisitTest, TheEventIsLockedUntilThePlayerReachesItsLevel) {
    PuzzlePlayer player(15);
    Phone& phone = player.phone;
    phone.WaitFor(WindowsNames::MainWindow);
    phone.WaitUntil([&] { return player.Puzzle().IsInitialized(); });
    const auto button = [&] {
        phone.Get<LiveOps::PuzzleEvent::PuzzleEventWidget>().RefreshWidget();
        return *phone.Get<Services::Widgets::WidgetStateWatcher>().TryGet("puzzle_event");
    };
    EXPECT_TRUE(button().useAlternativeIcon);
    EXPECT_EQ(button().title, "LVL 16");
    const auto switchTo = [&](const char* language) {
        using namespace Services::Localization;
        phone.Get<LocalizationManager>().ChangeLocale(language, SaveToPrefs::No);
        return phone.Get<Services::Widgets::WidgetStateWatcher>().TryGet("puzzle_event")->title;
    };
    EXPECT_EQ(switchTo("de"), "Level 16") << "at once, because the player changes the language on the main screen";
    EXPECT_EQ(switchTo("en"), "LVL 16");
    phone.RunInBackground(phone.Get<LiveOps::PuzzleEvent::PuzzleEventWidget>().HandleTapAsync());
    phone.Wait(1);
    EXPECT_EQ(phone.OpenWindows(), "MainWindow") << "the event is locked";

    phone.RunInBackground(player.Puzzle().ShowMainFlowAsync());
    phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventWelcomeUnderLevelPopupView); });
    phone.Wait(1);
    player.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_FALSE(player.IsInvited());
    EXPECT_FALSE(player.Puzzle().IsRewardPerLevelAvailable());

    ++player.Save().userProgress.currentLevel;
    EXPECT_TRUE(button().hasEnrichElements);
    EXPECT_FALSE(button().useAlternativeIcon);
    phone.Wait(4);
    // The main screen calls SetLastState when the player returns to it.
    phone.Get<LiveOps::PuzzleEvent::PuzzleEventWidget>().SetLastState();
    EXPECT_FALSE(phone.Get<Services::Widgets::WidgetStateWatcher>().TryGet("puzzle_event")->hasEnrichElements)
        << "the animation of the lock plays only once";
    phone.RunInBackground(player.Puzzle().ShowMainFlowAsync());
    phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventWelcomePopupRewardView); });
    phone.Wait(1);
    player.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_FALSE(player.IsInvited());
    EXPECT_TRUE(player.Puzzle().IsGiftPopupAvailable());
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(PuzzleEventVisitTest, KillingTheGameNeitherLosesNorRepeatsTokensAndRewards) {
    PuzzlePlayer player;
    Phone& phone = player.phone;
    player.ComeHome();
    const auto owned = [&] {
        const auto& progress = player.Save().userProgress;
        return std::tuple(progress.boosterHintCount, progress.boosterWildJokerCount);
    };
    const auto [hints, jokers] = owned();
    int32_t firstLevel = 0;
    std::mt19937 random(5);
    for (int step = 0; step < 90 && !testing::Test::HasFailure(); ++step) {
        SCOPED_TRACE("step " + std::to_string(step));
        phone.Get<Engine::Worker>().Finish();
        phone.TakeSnapshot();
        const bool hadGift = player.Save().puzzleEventData.isGiftPopupShown;
        if (!hadGift) {
            player.Puzzle().ClaimWelcomeGift();
            firstLevel = player.Save().userProgress.currentLevel;
        } else if (random() % 2 == 0) {
            phone.Get<Session::LevelLifecycleService>().OnLevelWon();
            if (random() % 2 == 0)
                phone.RunInBackground(phone.Get<Services::RewardsBuffer::RewardsBufferService>().ClaimAllAsync());
        } else if (const auto* artwork = player.Puzzle().CurrentArtwork()) {
            const std::string id = *artwork->puzzleId;
            for (int32_t part = 0; part < std::ssize(*artwork->parts); ++part) {
                if (random() % 3 > 0) player.Puzzle().TryUnlockPuzzlePart(id, part);
            }
            if (random() % 2 == 0) player.Puzzle().ClaimReward(id, PuzzleEventSystem::Coins::Fly);
        }
        const auto end = random() % 6;
        phone.Wait(0.02 * static_cast<double>(random() % 20));
        if (end == 0) phone.KillAndRestoreSnapshot();
        if (end == 1) phone.Kill();
        if (end < 2) {
            phone.Start();
            player.ComeHome();
        }

        const auto& event = player.Save().puzzleEventData;
        int32_t spent = 0;
        for (const auto& artwork : player.Puzzle().Artworks()) {
            for (const auto& part : *artwork.parts) spent += part.isBought ? part.currencyPrice : 0;
            EXPECT_TRUE(!artwork.isCompleted || artwork.isRewardClaimed || artwork.markForClaimReward);
        }
        const int32_t waiting =
            Amount(phone.Get<Services::RewardsBuffer::RewardsBufferService>().GetAllUnclaimed(),
                   Services::RewardsBuffer::RewardType::Puzzles, Services::RewardsBuffer::RewardOrigin::Events);
        const int32_t wins = event.isGiftPopupShown ? player.Save().userProgress.currentLevel - firstLevel : 0;
        if (!player.Puzzle().IsEventCompleted()) {
            EXPECT_EQ(event.currencyAmount + waiting + spent, event.isGiftPopupShown ? 3 + 6 * wins : 0);
        }
        EXPECT_EQ(owned(), std::tuple(hints + player.Puzzle().Artworks()[1].isRewardClaimed,
                                      jokers + player.Puzzle().Artworks()[3].isRewardClaimed));
    }
    EXPECT_GE(player.Puzzle().ArtworksComplete(), 2);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(PuzzleEventVisitTest, RandomTapsLoseNothingAndThePlayerCanAlwaysLeave) {
    PuzzlePlayer player;
    Phone& phone = player.phone;
    player.ComeHome();
    const Balance before = CountAll(phone);
    int32_t addedTokens = 0;
    std::mt19937 random(3);
    const auto isAmongPictures = [&] { return player.Sees(GameWindowsNames::PuzzleEventBackground); };
    for (int step = 0; step < 500 && !testing::Test::HasFailure(); ++step) {
        SCOPED_TRACE("step " + std::to_string(step) + " at " + phone.OpenWindows());
        const auto what = random() % 60;
        auto buttons = phone.Buttons();
        if (!isAmongPictures()) {
            phone.WaitFor(WindowsNames::MainWindow);
            if (player.Puzzle().IsEventCompleted()) break;
            if (player.Save().puzzleEventData.isGiftPopupShown) {
                player.Puzzle().ChangeCurrency(20, 0);
                addedTokens += 20;
            }
            player.OpenFromItsButton();
        } else if (what == 0) {
            phone.Kill();
            phone.Start();
            player.ComeHome();
        } else if (what < 4) {
            player.GoBack();
        } else if (!buttons.empty()) {
            auto& touches = phone.Application().touches;
            const int fingers = what < 12 ? 2 : 1;
            std::vector<Engine::Vector2> places;
            for (int finger = 0; finger < fingers; ++finger) {
                const auto& button = *buttons[random() % buttons.size()];
                places.push_back(button.Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f}));
                touches.Down(finger, places.back());
            }
            phone.Wait(0.05);
            for (int finger = 0; finger < fingers; ++finger) touches.Up(finger, places[static_cast<size_t>(finger)]);
        }
        phone.Wait(0.03 * static_cast<double>(random() % 60));

        int32_t spent = 0;
        Balance expected = before;
        for (const auto& artwork : player.Puzzle().Artworks()) {
            for (const auto& part : *artwork.parts) spent += part.isBought ? part.currencyPrice : 0;
            if (artwork.isRewardClaimed) Add(expected, player.Puzzle().AwardOf(artwork));
        }
        const int32_t gift = player.Save().puzzleEventData.isGiftPopupShown ? 3 : 0;
        EXPECT_EQ(player.Puzzle().TokensAmount(), gift + addedTokens - spent);
        EXPECT_EQ(CountAll(phone), expected);
    }
    EXPECT_GE(player.Puzzle().ArtworksComplete(), 2);
    for (int i = 0; i < 20 && isAmongPictures(); ++i) {
        player.GoBack();
        phone.Wait(2);
    }
    phone.WaitFor(WindowsNames::MainWindow);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(PuzzleEventVisitTest, PartsOfAnOpenPictureCanStillBeBoughtAfterTheEventEnds) {
    PuzzlePlayer player;
    Phone& phone = player.phone;
    player.ComeHome();
    EXPECT_TRUE(player.IsInvited());
    phone.RunInBackground(player.Puzzle().ShowMainFlowAsync());
    phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventWelcomePopupRewardView); });
    phone.Wait(1);
    player.Press("Confirm");
    phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventTutorialPopupView); });
    player.GoBack();
    phone.Wait(1);
    phone.Press(*player.Find("Artworks").Children()[0]);
    phone.WaitUntil([&] { return player.Sees(GameWindowsNames::PuzzleEventArtworkPopupView); });
    phone.Get<Services::Time::TestServerTime>().shift += days(3);
    phone.Wait(3);
    EXPECT_FALSE(player.Puzzle().IsRunning());
    phone.Press(*player.Find("Covers").Children()[0]);
    EXPECT_TRUE(player.Puzzle().Artworks()[0].parts->front().isBought);
    player.GoBack();
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_FALSE(player.Puzzle().TakesPart());
    EXPECT_FALSE(player.IsInvited());

    phone.Get<Services::Time::TestServerTime>().shift += days(4);
    player.Puzzle().OnMainScreenEntered();
    player.ComeHome();
    EXPECT_FALSE(player.Puzzle().Artworks()[0].parts->front().isBought);
    EXPECT_TRUE(player.IsInvited());
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

}
}
