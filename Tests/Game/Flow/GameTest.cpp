#include <gtest/gtest.h>

#include <array>
#include <chrono>
#include <thread>

#include "Engine/Sound/Mixer.h"
#include "Game/Board/Cards/Card.h"
#include "Game/Services/Content/Levels/Content/ContentFormatMigrator.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Content/Localization/RemoteFontsService.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Session/MiniGames.h"
#include "Game/Session/PlayedLevel.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Platform/Haptics/Haptics.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Saves::UserDataService;
using namespace Services::Windows;

int32_t LevelOf(Phone& phone) { return phone.Get<UserDataService>().Data().userProgress.currentLevel; }

int32_t LevelReward(Phone& phone) { return phone.Get<Services::Configuration::SoftCurrencyConfig>().levelReward; }

TEST(GameTest, TheCoinsOfALevelAreGivenOnce) {
    for (const bool isKilled : {false, true}) {
        Phone phone;
        phone.Start();
        phone.WinLevel();
        const int32_t before = CoinsOf(phone);
        if (isKilled) {
            phone.Kill();
            phone.Start();
        } else {
            phone.LeaveLevel();
        }
        phone.WaitFor(WindowsNames::MainWindow);
        phone.Wait(1);
        EXPECT_EQ(CoinsOf(phone), before + LevelReward(phone)) << isKilled;
        phone.Close();
        phone.Start();
        phone.WaitFor(WindowsNames::MainWindow);
        EXPECT_EQ(CoinsOf(phone), before + LevelReward(phone)) << isKilled;
    }
}

TEST(GameTest, TheFrameRateIsLimitedTo60) {
    Phone phone;
    phone.Start();
    EXPECT_EQ(phone.Application().window.TargetFrameRate(), 60);
}

TEST(GameTest, TheGameIsSilentInTheBackground) {
    Phone phone;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    auto& mixer = phone.Get<Engine::Sound::Mixer>();
    const auto clip = std::make_shared<Engine::Sound::Clip>(std::vector<int16_t>(4800, 16384));
    // Returns whether the audio thread plays the clip to its end. The test takes one sample from the mixer every 2 ms,
    // until a sample is 0. It takes at most `atMost` of the 4800 samples, so the clip ends only if the audio thread
    // plays it.
    const auto isPlayed = [&](int atMost) {
        mixer.StopMusic(0);
        mixer.StopSounds();
        std::vector<float> rest(4800);
        mixer.Render(rest);
        mixer.Play(clip);
        std::array<float, 1> next{1};
        for (int i = 0; i < atMost && next[0] != 0; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            mixer.Render(next);
        }
        return next[0] == 0;
    };
    phone.Application().windowEvent.Fire(Engine::Drawing::PauseEvent{true});
    EXPECT_FALSE(isPlayed(100));
    phone.Application().windowEvent.Fire(Engine::Drawing::PauseEvent{false});
    EXPECT_TRUE(isPlayed(2000));
}

TEST(GameTest, LevelsVibrateOnlyIfThePlayerWantsIt) {
    for (const bool isWanted : {false, true}) {
        Phone phone;
        phone.Start();
        phone.WaitFor(WindowsNames::GameplayWindow);
        phone.Get<UserDataService>().Data().userSettings.vibrationEnabled = isWanted;
        phone.Get<UserDataService>().SavePlayerData();
        phone.Close();
        phone.Start();
        phone.WaitFor(WindowsNames::GameplayWindow);
        const int& felt = phone.Get<Platform::HapticsStandIn>().played[size_t(Platform::VibrationType::HeavyImpact)];
        const int before = felt;
        phone.Get<Session::CurrentLevel>().level->Signals().hapticSignal.Fire(Platform::VibrationType::HeavyImpact);
        EXPECT_EQ(felt - before, isWanted);
    }
}

TEST(GameTest, ReturningToTheMainScreenSchedulesAReminder) {
    Phone phone;
    phone.Start();
    phone.WinLevel();
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    const auto& center = phone.Get<Platform::NotificationCenterStandIn>();
    ASSERT_FALSE(center.scheduled.empty());
    EXPECT_EQ(center.scheduled.begin()->second.group, "Reengagement");
}

TEST(GameTest, TheFullLoadingBarStaysUntilTheFirstLevelIsReady) {
    Phone phone;
    phone.Start();
    const auto isLoading = [&] { return phone.IsOpen(GameWindowsNames::LoadingScreen); };
    phone.WaitUntil(isLoading);
    EXPECT_TRUE(phone.IsShown("AfterStart"));
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_FALSE(isLoading());
    phone.LeaveLevel();
    phone.WaitUntil(isLoading);
    EXPECT_FALSE(phone.IsShown("AfterStart")) << "only the first loading screen has a bar";
}

// The letters of a language, which take a while to download.
struct SlowFonts : Services::Localization::IRemoteFontsService {
    Engine::Task<> EnsureLoadedAsync(Engine::CancellationToken) override { co_return; }
    Engine::Task<bool> CheckFontIsRemote(std::string, Engine::CancellationToken) override { co_return true; }
    Engine::Task<bool> TryApplyRemoteFont(std::string, Engine::CancellationToken, Velmora::Assets::Progress) override {
        co_return co_await loaded.Wait();
    }
    Engine::TaskSource<bool> loaded;
};

TEST(GameTest, ANewPlayerSeesTheProgressOfTheFontUntilItIsLoaded) {
    SlowFonts fonts;
    Phone phone(
        [&fonts](Engine::Container& container) { container.Instance<Services::Localization::IRemoteFontsService>(fonts); });
    phone.Start();
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::StartupLoadingScreen); });
    phone.Wait(5);
    EXPECT_TRUE(phone.IsOpen(GameWindowsNames::StartupLoadingScreen)) << phone.OpenWindows();
    fonts.loaded.SetValue(true);
    phone.WaitFor(WindowsNames::GameplayWindow);
}

TEST(GameTest, CardsAreDealtOnlyAfterTheLoadingScreenIsGone) {
    for (const bool isNew : {false, true}) {
        Phone phone;
        phone.useNewUI = isNew;
        phone.level = 12;
        phone.Start();
        const auto cardsOnTheWay = [&] {
            int count = 0;
            phone.Application().world.Root().ForEach<Board::Card>([&](Board::Card& card) { count += card.IsTravelling(); });
            return count;
        };
        phone.WaitUntil([&] { return cardsOnTheWay() > 0; });
        const int dealt = cardsOnTheWay();
        while (phone.OpenWindows().find("LoadingScreen") != std::string::npos) phone.Wait(0.01);
        EXPECT_EQ(cardsOnTheWay(), dealt) << isNew;
        EXPECT_TRUE(phone.IsShown("Lock")) << "a tap on the stock would use up a move";
        phone.Wait(3);
        EXPECT_EQ(cardsOnTheWay(), 0) << isNew;
        EXPECT_FALSE(phone.IsShown("Lock")) << isNew;
    }
}

TEST(GameTest, TheStreakTutorialLeadsToTheJokerTutorialBeforeTheBoostersFly) {
    Phone phone;
    phone.level = 30;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.SkipTutorials();
    auto& save = phone.Get<UserDataService>().Data();
    save.inGameStreakData.shouldShowInGameStreakTutorial = true;
    save.jokerTutorialData.tutorialShownNew = false;
    save.starterBoosterData.magnetCardCount = 1;
    save.pendingStarterBoosterSelectionData.isMagnetSelected = true;
    phone.Get<Velmora::Layers::LayerCommunicatorService>().Send(
        Services::Levels::GameplayUIStateEvent{Services::Levels::GameplayState::TryAgain});
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::InGameStreakTutorialPopup); });
    phone.Wait(2);
    phone.Press("Continue");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::WildJokerTutorialPopup); });
}

TEST(GameTest, AFailedStartShowsAnErrorPopup) {
    Phone phone(Phone::Broken<Services::Levels::Content::ContentFormatMigrator>());
    phone.Start();
    phone.WaitUntil([&] { return phone.IsShown("Ok"); });
    EXPECT_EQ(phone.OpenWindows(), "LogoWindow SomethingWentWrongPopup");
}

TEST(GameTest, ALevelContinuesWhereItWasAfterTheGameWasKilled) {
    Phone phone;
    phone.Start();
    phone.WinLevel();
    phone.Press("Next");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(4);
    Testers::LevelCheatService(phone.Services()).SetMovesLeft(17);
    phone.Wait(0.2);
    phone.Get<Velmora::Layers::LayerCommunicatorService>().Send(
        Services::Levels::GameplayUIStateEvent{Services::Levels::GameplayState::Pause});
    phone.Wait(0.2);  // within this time, the game saves the level
    phone.Kill();
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(2);
    EXPECT_EQ(phone.TextOf("Steps"), "17");
}

TEST(GameTest, AChangedLevelStartsAgainAndReturnsTheUsedHints) {
    Phone phone;
    phone.Start();
    phone.WinLevel();
    phone.Press("Next");
    auto& played = phone.Get<Services::Levels::Progress::LevelSaveProgressService>().Data();
    const int32_t& hints = phone.Get<UserDataService>().Data().userProgress.boosterHintCount;
    const auto leaveAndComeBack = [&](auto change) {
        phone.WaitFor(WindowsNames::GameplayWindow);
        phone.Wait(4);
        phone.LeaveLevel();
        phone.WaitFor(WindowsNames::MainWindow);
        played.hintUsed = 2;
        const int32_t before = hints;
        change(played.levelProgress);
        phone.Press("Play");
        phone.WaitFor(WindowsNames::GameplayWindow);
        return hints - before;
    };
    EXPECT_EQ(leaveAndComeBack([](auto&) {}), 0) << "an unchanged level continues";
    EXPECT_EQ(leaveAndComeBack([](auto& level) { level.bundleHash = "of other words"; }), 2);
    EXPECT_EQ(played.hintUsed, 0);
    EXPECT_EQ(leaveAndComeBack([](auto& level) { level.levelId = 9999; }), 2) << "there is no such level any more";
}

TEST(GameTest, AMiniGameOpensAndAnUnknownOneLeadsBackToTheMainScreen) {
    struct Game : Session::IMiniGameLogicController {
        std::string& story;
        explicit Game(std::string& all) : story(all) {}
        void OnReadyToShow() override { story += "ready "; }
        Engine::Task<> Initialize(Session::MiniGameContext&) override {
            story += "begins ";
            co_return;
        }
        Engine::Task<> DeInitialize() override {
            story += "ends ";
            co_return;
        }
    };
    struct Launcher : Session::IMiniGameLauncher {
        std::string story;
        std::string MiniGameId() const override { return "quest"; }
        std::unique_ptr<Session::IMiniGameLogicController> CreateLogicController() override {
            return std::make_unique<Game>(story);
        }
    };
    Phone phone([](Engine::Container& container) { Register<Launcher, Session::IMiniGameLauncher>(container); });
    phone.Start();
    phone.WinLevel();
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Get<Session::MiniGameService>().LaunchMiniGame("quest");
    phone.Wait(3);
    EXPECT_EQ(phone.OpenWindows(), "");
    phone.Get<Session::MiniGameService>().ExitMiniGame("quest");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(phone.Get<Launcher>().story, "begins ready ends ");
    phone.Get<Session::MiniGameService>().LaunchMiniGame("nothing");
    phone.Wait(1);
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
}

TEST(GameTest, AfterTheLastLevelThePlayerReturnsToTheMainScreen) {
    Phone phone;
    phone.Start();
    phone.WinLevel();
    phone.Get<UserDataService>().Data().userProgress.currentLevel = 100'000;
    phone.Press("Next");
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Press("Play");
    phone.Wait(3);
    phone.WaitFor(WindowsNames::MainWindow);
}

TEST(GameTest, AWinUnlocksTheNextLevelEvenIfTheGameIsKilled) {
    Phone phone;
    phone.Start();
    phone.WinLevel();
    EXPECT_EQ(LevelOf(phone), 1);
    const int32_t coins = CoinsOf(phone);
    phone.Press("Next");
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(CoinsOf(phone), coins + LevelReward(phone)) << "the won coins can be spent in the next level";
    phone.WinLevel();
    EXPECT_EQ(LevelOf(phone), 2);

    phone.Kill();
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(LevelOf(phone), 2);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(GameTest, ANewPlayerStartsInTheFirstLevel) {
    Phone phone;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.WinLevel();
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

}
}
