#include <gtest/gtest.h>

#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Platform/Device/Device.h"
#include "Platform/Device/UrlOpener.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game {
namespace {

using namespace Services::Windows;

struct RateUsTest : testing::Test {
    TestPlayer player;
    Services::Configuration::GameplayRemoteConfigs& configs = player.Get<Services::Configuration::GameplayRemoteConfigs>();
    Services::Saves::RateUsData& saved = player.Get<Services::Saves::UserDataService>().Data().rateUsData;
    std::vector<std::string>& opened = player.Get<Platform::UrlOpenerStandIn>().opened;

    RateUsTest() { configs.rateUsConfig = {.enable = true, .contactUs = true, .rateUsStars = true}; }
    Engine::TaskSource<> Ask(const Velmora::Windows::WindowId& window) {
        Engine::TaskSource<> done;
        player.Open(window, RateUsPayload{done});
        EXPECT_TRUE(saved.pendingToShowRateUs);
        return done;
    }
    void Give(int stars) {
        player.Press("Stars", static_cast<size_t>(stars - 1));
        player.Wait(2);
    }
};

TEST_F(RateUsTest, OnlyARatingWithFewStarsOpensTheContactWindow) {
    auto done = Ask(GameWindowsNames::RateUsStars);
    Give(2);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::RateUsStars));
    ASSERT_TRUE(player.IsOpen(GameWindowsNames::ContactUs));
    EXPECT_FALSE(done.IsDone());
    player.Press("Idea");
    player.Press("Idea");
    player.Press("Send");
    ASSERT_EQ(opened.size(), 1u);
    EXPECT_NE(opened[0].find("An%20idea"), std::string::npos) << opened[0];
    EXPECT_TRUE(done.IsDone());
    EXPECT_TRUE(saved.canShowRateUs);
    EXPECT_FALSE(saved.pendingToShowRateUs);

    configs.rateUsConfig.starEqualClose = configs.rateUsConfig.starNoRepeat = {4};
    done = Ask(GameWindowsNames::RateUsStars);
    Give(4);
    EXPECT_TRUE(done.IsDone());
    EXPECT_FALSE(saved.canShowRateUs);

    saved.canShowRateUs = true;
    done = Ask(GameWindowsNames::RateUsStars);
    Give(5);
    EXPECT_TRUE(done.IsDone());
    EXPECT_FALSE(saved.canShowRateUs);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::ContactUs));
}

TEST_F(RateUsTest, SendingAMailToSupportCanBeRetriedWhenTheNetworkIsBack) {
    auto done = Ask(WindowsNames::RateUs);
    auto& device = player.Get<Platform::Device>();
    device.network = Platform::NetworkReachability::None;
    player.Press("Decline");
    const auto tryAgain = [&] {
        player.Press("Send");
        player.Press("Retry");
    };
    tryAgain();
    EXPECT_TRUE(player.IsOpen(GameWindowsNames::ContactUs));
    EXPECT_TRUE(opened.empty());
    player.Press("Send");
    device.network = Platform::NetworkReachability::LocalNetwork;
    player.Press("Retry");
    EXPECT_EQ(opened.size(), 1u);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::ContactUs));
    EXPECT_TRUE(done.IsDone());

    done = Ask(WindowsNames::RateUs);
    player.Press("Accept");
    EXPECT_TRUE(done.IsDone());
    EXPECT_FALSE(saved.canShowRateUs);
}

}
}
