#include <gtest/gtest.h>

#include "Engine/Files/Files.h"
#include "Engine/Json/JsonComments.h"
#include "Engine/Records/ReadableJson.h"
#include "Game/Flow/DesktopAds.h"
#include "Game/Notices/HouseAd.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Modules/Ads/Mediation/MediationSettings.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Platform::MaxStandIn;
using Services::Ads::IAdsFlowService;
using Services::Ads::IAdsServiceProvider;

struct AdvertisementsTest : testing::Test {
    void Start(MaxStandIn::Supply supply) {
        phone.emplace([supply](Engine::Container& container) { Flow::InstallDesktopAds(container, supply); });
        phone->Start();
        phone->WaitFor(Services::Windows::WindowsNames::GameplayWindow);
        phone->Wait(2);
    }
    void Ask() {
        phone->RunInBackground(phone->Get<IAdsFlowService>().RequestRewardedShowAsync("add_life", [this] { ++rewards; }));
        phone->Wait(1);
    }
    bool IsCardThere() { return phone->IsOpen(Notices::HouseAdPayload::WindowId); }

    std::optional<Phone> phone;
    int rewards = 0;
};

TEST(AdSettingsTest, TheShippedSettingsContainNoMistakes) {
    const std::string text = Engine::WithoutComments(Engine::Files::Read("Assets/Settings/Ads.json").value_or(""));
    EXPECT_EQ(Engine::FindMistakes(Velmora::Ads::Mediation::AdNetworksSettings::Describe(), text),
              std::vector<std::string>());
}

TEST_F(AdvertisementsTest, OnlyAnAdThatIsWatchedToTheEndGivesItsReward) {
    Start(MaxStandIn::Supply::Plenty);
    Ask();
    ASSERT_TRUE(IsCardThere());
    phone->Press("Panel/Close");
    phone->Wait(1);
    EXPECT_FALSE(IsCardThere());
    EXPECT_EQ(rewards, 0);

    phone->WaitUntil([&] { return phone->Get<IAdsServiceProvider>().RewardedReady(); });
    Ask();
    phone->Wait(6);
    phone->Press("Panel/Close");
    phone->Wait(1);
    EXPECT_EQ(rewards, 1);
    EXPECT_FALSE(IsCardThere());
    EXPECT_EQ(phone->errors, std::vector<std::string>());
}

TEST_F(AdvertisementsTest, TheGameRecoversFromMissingAndBrokenAds) {
    for (const auto supply : {MaxStandIn::Supply::None, MaxStandIn::Supply::Broken}) {
        Start(supply);
        EXPECT_EQ(phone->Get<IAdsServiceProvider>().RewardedReady(), supply == MaxStandIn::Supply::Broken);
        Ask();
        EXPECT_FALSE(IsCardThere());
        EXPECT_EQ(rewards, 0);
        EXPECT_EQ(phone->errors, std::vector<std::string>());
        phone->Get<MaxStandIn>().supply = MaxStandIn::Supply::Plenty;
        phone->WaitUntil([&] { return phone->Get<IAdsServiceProvider>().RewardedReady(); }, 70);
    }
}

}
}
