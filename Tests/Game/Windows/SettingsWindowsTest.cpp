#include <gtest/gtest.h>

#include "Engine/Interface/Label.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Settings/ChangeLocaleConfirmPopup.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game {
namespace {

using namespace Services::Windows;

TEST(SettingsWindowsTest, TheSwitchesShowAndChangeTheSettings) {
    TestPlayer player;
    auto& settings = player.Get<Services::Saves::UserDataService>().Data().userSettings;
    settings.soundEnabled = false;
    player.Open(WindowsNames::SettingsWindow);
    EXPECT_FALSE(player.Find("Sound/Toggle").Get<Engine::Toggle>()->isOn);
    player.Press("Sound/Toggle");
    player.Press("Music/Toggle");
    player.Press("Vibration/Toggle");
    EXPECT_FALSE(settings.vibrationEnabled);
    EXPECT_TRUE(settings.soundEnabled);
    EXPECT_FALSE(settings.musicEnabled);
    player.Press("Close");
    EXPECT_FALSE(player.IsOpen(WindowsNames::SettingsWindow));
}

TEST(SettingsWindowsTest, ANewLanguageIsAppliedOnlyAfterTheConfirmation) {
    TestPlayer player;
    player.Open(WindowsNames::SettingsWindow);
    player.Press("Language");
    const auto pickGerman = [&] { player.Press("Languages/Content", 1); };
    const std::string shortQuestion = "Switch to German?";
    auto& levelInPlay = player.Get<Services::Levels::Progress::LevelSaveProgressService>().Data().levelProgress;
    levelInPlay.levelId = 3;
    pickGerman();
    EXPECT_GT(player.Find("Panel/Text").Get<Engine::Label>()->text.size(), shortQuestion.size());
    player.Press("Close");
    EXPECT_EQ(player.Get<Engine::Texts>().Locale(), "en");
    levelInPlay.levelId = -1;
    pickGerman();
    EXPECT_EQ(player.Find("Panel/Text").Get<Engine::Label>()->text, shortQuestion);
    player.Press("Apply");
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::ChangeLocalePopup));
    EXPECT_EQ(player.Find("Ribbon").Get<Engine::Label>()->text, "Einstellungen");
    EXPECT_EQ(player.Find("Language/Text").Get<Engine::Label>()->text, "Deutsch");
}

TEST(SettingsWindowsTest, ASecondRestoreOfPurchasesShowsItsOwnResult) {
    using enum Services::Purchases::RestoreResult;
    TestPlayer player;
    player.Open(WindowsNames::SettingsWindow);
    auto& restored = player.Get<Services::Purchases::IIAPPurchasesNotifier>().FiredTransactionRestored;
    for (const auto& [result, isNew] : {std::pair(RestoreSuccess, true), std::pair(RestoreSuccessAlreadyRestored, false)}) {
        restored.Fire(true, result);
        player.Wait(1);
        EXPECT_EQ(player.Find("Checkmark").IsActive(), isNew);
    }
}

TEST(SettingsWindowsTest, AQuestionClosedByTheGameIsAnsweredWithNo) {
    TestPlayer player;
    const auto ask = [&](Engine::TaskSource<bool>& answer) {
        player.Open(GameWindowsNames::ChangeLocaleConfirmPopup, Settings::ChangeLocaleQuestion{{answer}, "de"});
    };
    Engine::TaskSource<bool> yes;
    ask(yes);
    const std::string& question = player.Find("Panel/Text").Get<Engine::Label>()->text;
    EXPECT_TRUE(question.starts_with("Switch to German?")) << question;
    player.Press("Apply");
    auto answered = [](Engine::TaskSource<bool> source) -> Engine::Task<bool> { co_return co_await source.Wait(); }(yes);
    EXPECT_TRUE(answered.Take());

    Engine::TaskSource<bool> none;
    ask(none);
    auto waiting = [](Engine::TaskSource<bool> source) -> Engine::Task<bool> { co_return co_await source.Wait(); }(none);
    EXPECT_FALSE(waiting.IsDone());
    auto closed = player.Get<Velmora::Windows::StateWindows>().CloseAllAsync();
    player.Wait(1);
    ASSERT_TRUE(waiting.IsDone());
    EXPECT_FALSE(waiting.Take());
}

}
}
