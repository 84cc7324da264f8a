#include <gtest/gtest.h>

#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"
#include "Game/Session/PlayedLevel.h"
#include "Game/Testers/CheatRegistry.h"
#include "Game/Testers/TestersInstaller.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using namespace std::chrono_literals;
using namespace Services::Windows;

struct TestersPhone : Phone {
    TestersPhone() : Phone(Testers::InstallTesters) {}

    Engine::Object& Find(const std::string& path) {
        if (auto* object = Application().world.Root().Find(path)) return *object;
        throw std::runtime_error("there is no object at " + path);
    }
    void Tap(const std::string& path) {
        Press(Find(path));
        Wait(0.3);
    }
    void TapText(const std::string& text) {
        Engine::Object* found = nullptr;
        Find("QuickCheatsOverlay/SafeArea/EditPanel").ForEach<Engine::Label>([&](const Engine::Label& label) {
            if (label.IsActive() && label.text == text) found = &label.Owner();
        });
        if (!found) throw std::runtime_error("no label shows " + text);
        Press(*found);
    }
    void Type(const std::string& path, const std::string& text) {
        Tap(path);
        Application().windowEvent.Fire(Engine::Drawing::TextEvent{text});
        Application().windowEvent.Fire(Engine::Drawing::KeyEvent{"Return", true});
        Wait(0.3);
    }
    const Services::Saves::UserProgressData& Progress() {
        return Get<Services::Saves::UserDataService>().Data<Services::Saves::UserProgressData>();
    }
};

constexpr const char* Strip = "QuickCheatsOverlay/SafeArea/Strip/";
constexpr const char* Page = "QuickCheatsOverlay/SafeArea/EditPanel/Panel/";
constexpr const char* Clock = "ServerTimeCheatsMgui/SafeArea/Panel/";

TEST(TestersVisitTest, TestersCanChangeTheLevelTheBalanceAndTheDay) {
    TestersPhone phone;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.SkipTutorials();
    phone.Wait(4);

    phone.Tap("QuickCheatsOverlay/SafeArea/FAB");
    phone.Type(Strip + std::string("Variables/Variable/Input"), "25");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(phone.Progress().currentLevel, 24);
    EXPECT_NE(phone.TextOf("Play/Level").find("25"), std::string::npos) << phone.TextOf("Play/Level");

    // The input field still shows 25. Tapping and leaving the field without typing does not set the level back to 25.
    phone.Get<Services::Saves::UserDataService>().Data<Services::Saves::UserProgressData>().currentLevel = 30;
    phone.Tap(Strip + std::string("Variables/Variable/Input"));
    phone.Application().windowEvent.Fire(Engine::Drawing::BackEvent{});
    EXPECT_EQ(phone.Progress().currentLevel, 30);

    const int32_t coins = phone.Progress().coinsCount;
    phone.Tap(Strip + std::string("EditButton"));
    phone.Type(Page + std::string("Cheats/Search"), "1000 COINS");
    phone.TapText("Add 1000 coins");
    EXPECT_EQ(phone.Progress().coinsCount, coins + 1000);
    phone.Tap(Page + std::string("Close"));

    const auto& time = phone.Get<Services::Time::IServerTimeProvider>();
    const auto today = *time.SyncedUtcTime();
    phone.Tap(Strip + std::string("PinnedScroll/Content/Cheat ([System] Server Time)"));
    phone.Tap(Clock + std::string("Known/Days/More"));
    EXPECT_GE(*time.SyncedUtcTime(), today + 24h);
    phone.Tap(Clock + std::string("Close"));
    EXPECT_FALSE(phone.Application().world.Root().Find("ServerTimeCheatsMgui"));

    phone.Type(Strip + std::string("Variables/Variable/Input"), "40");
    phone.Tap("QuickCheatsOverlay/SafeArea/FAB");
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(4);
    EXPECT_EQ(phone.Get<Session::CurrentLevel>().level->Rules().World().gameState.currentLevel, 40);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(TestersVisitTest, CheatsCauseNoErrorsInALevelOrOnTheMainScreen) {
    TestersPhone phone;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.SkipTutorials();
    phone.Wait(4);
    for (const char* place : {"level", "home"}) {
        for (const auto& cheat : phone.Get<Testers::CheatRegistry>().Cheats()) {
            // These cheats end or block the game.
            if (cheat.name == "InvokeAppCrash" || cheat.name == "Close Application" || cheat.name == "ANR") continue;
            // If a language cannot be loaded, its cheat opens a popup and waits for the player.
            if (cheat.group == Testers::CheatGroup::Localization) continue;
            cheat.action();
            phone.Wait(0.2);
            EXPECT_TRUE(phone.errors.empty()) << place << ": " << cheat.name << ": " << phone.errors.front();
            phone.errors.clear();
        }
        phone.Get<Engine::Frame>().SetTimeScale(1);
        phone.Wait(10);
        phone.LeaveLevel();
        phone.Wait(5);
    }
}

}
}
