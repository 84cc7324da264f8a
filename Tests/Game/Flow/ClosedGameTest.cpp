#include <gtest/gtest.h>

#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Windows::WindowsNames::GameplayWindow;
using Services::Windows::WindowsNames::MainWindow;

TEST(ClosedGameTest, TheGameCanBeClosedWhileTheCardsAreDealt) {
    Phone phone;
    phone.SavePlayerWithWonLevels(2);
    phone.Start();
    phone.WaitFor(MainWindow);
    phone.Press("Play");
    phone.WaitFor(GameplayWindow);
    phone.Close();
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

}
}
