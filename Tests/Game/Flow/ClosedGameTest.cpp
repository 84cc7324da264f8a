#include <gtest/gtest.h>

#include "Game/Services/Saves/UserDataService.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Windows::WindowsNames::GameplayWindow;
using Services::Windows::WindowsNames::MainWindow;

TEST(ClosedGameTest, TheGameCanBeClosedWhileTheCardsAreDealt) {
    Phone phone;
    phone.Start();
    phone.WaitFor(GameplayWindow);
    auto& save = phone.Get<Services::Saves::UserDataService>();
    save.Data().userProgress.currentLevel = 2;
    phone.SkipTutorials();
    save.SavePlayerData();
    phone.Start();
    phone.WaitFor(MainWindow);
    phone.Press("Play");
    phone.WaitFor(GameplayWindow);
    phone.Close();
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

}
}
