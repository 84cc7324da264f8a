#include <gtest/gtest.h>

#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Windows::GameWindowsNames::BubbleBanner;

TEST(FullDiskTest, ThePlayerIsToldOnceThatSavingFails) {
    Phone phone;
    phone.Start();
    phone.WaitFor(Services::Windows::WindowsNames::GameplayWindow);
    phone.Wait(3);
    // A folder in the place of the save's temporary file makes each write fail.
    fs::create_directories(phone.Folder() / "Data" / "playerSaveData2.bin.tmp" / "full");
    auto& saves = phone.Get<Services::Saves::UserDataService>();
    saves.SavePlayerData();
    phone.WaitUntil([&] { return phone.IsOpen(BubbleBanner); });
    EXPECT_NE(phone.TextOf("Text"), "");
    phone.WaitUntil([&] { return !phone.IsOpen(BubbleBanner); });
    saves.SavePlayerData();
    phone.Wait(2);
    EXPECT_FALSE(phone.IsOpen(BubbleBanner));
}

}
}
