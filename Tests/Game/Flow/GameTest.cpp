#include <gtest/gtest.h>

#include "Game/Services/LayerCommunication/Events.h"
#include "Game/Services/Saves/UserDataService.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Saves::UserDataService;
using namespace Services::Windows;

// Wins the level at once, as testers do.
void Win(Phone& phone) {
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(4);  // the cards are dealt
    phone.Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::LayerCommunication::ForceUpdateLevelStateEvent{});
    phone.WaitUntil([&] { return phone.IsShown("Next"); });
}

int32_t LevelOf(Phone& phone) { return phone.Get<UserDataService>().Data().userProgress.currentLevel; }

TEST(GameTest, AWinLeadsToTheNextLevelAndOutlastsTheGame) {
    Phone phone;
    phone.Start();
    Win(phone);
    EXPECT_EQ(LevelOf(phone), 1);
    phone.Press("Next");
    Win(phone);
    EXPECT_EQ(LevelOf(phone), 2);

    phone.Kill();
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(LevelOf(phone), 2);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(GameTest, ANewPlayerGoesOnIntoTheFirstLevelAndFromThereHome) {
    Phone phone;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(4);  // the cards are dealt
    phone.Press("Home");
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

}
}
