#include "Game/MainScreen/TestFeature/TestDynamicFeature.h"

#include <gtest/gtest.h>

#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game::MainScreen::TestFeature {
namespace {

TEST(TestDynamicFeatureTest, WindowsAndScenesCanBeDownloaded) {
    Phone phone;
    phone.Start();
    phone.WaitFor(Services::Windows::WindowsNames::GameplayWindow);
    phone.LeaveLevel();
    phone.WaitFor(Services::Windows::WindowsNames::MainWindow);
    const auto start = [&] {
        phone.Get<TestDynamicFeatureHandler>().StartRequested.Fire();
        phone.WaitUntil([&] { return phone.IsShown("LoadScene"); });
        phone.WaitUntil([&] { return phone.TextOf("Status") == "Downloaded"; });
        phone.Wait(0.5);
    };
    start();
    phone.Press("LoadTemplate");
    phone.WaitUntil([&] { return phone.OpenWindows().find("TestDynamicPrefabController") != std::string::npos; });
    phone.Wait(0.5);
    EXPECT_EQ(phone.TextOf("Variant"), "Default");
    phone.Press("Close");
    phone.WaitFor(Services::Windows::WindowsNames::MainWindow);

    start();
    phone.Press("LoadScene");
    auto& world = phone.Application().world;
    phone.WaitUntil([&] { return world.Root().Find("**/TestScene") != nullptr; });
    phone.Wait(0.5);
    EXPECT_TRUE(phone.errors.empty());
}

}
}
