#include <gtest/gtest.h>

#include "Game/Services/Foundation/Configuration/FirstRunSessionGate.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/InternetReachability/NoInternetGameChecker.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/RateUs/RateUsService.h"
#include "Game/Services/Player/Samples/FeatureFlagSample.h"
#include "Game/Services/Player/Samples/InventorySample.h"
#include "Game/Services/Player/Support/AppVersion.h"
#include "Game/Services/Player/Support/CompensationService.h"
#include "Game/Services/Player/Support/UpdatePopupService.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Services::Support {
namespace {

using Configuration::GameplayRemoteConfigs;
using Windows::GameWindowsNames::CompensationPopup;

struct Network : InternetReachability::IInternetReachabilityProvider {
    bool isOnline = true;
    bool IsReachable() const override { return isOnline; }
};

// A returning player at level 12, with version 1.14.2.
struct PlayerSupportTest : testing::Test {
    Network network;
    TestPlayer player{[this](Engine::Container& container) {
        container.Instance(network).As<InternetReachability::IInternetReachabilityProvider>();
        Configuration::FirstRunSessionGate(container.Get<Storage::PlayerPrefsStorage>()).MarkAsCompleted();
        container.Single<Configuration::FirstRunSessionGate>([](Engine::Container& c) {
            return std::make_unique<Configuration::FirstRunSessionGate>(c.Get<Storage::PlayerPrefsStorage>());
        });
        container.Get<Platform::Device>().applicationVersion = "1.14.2";
    }};
    GameplayRemoteConfigs& configs = player.Get<GameplayRemoteConfigs>();
    Saves::UserData& data = player.Get<Saves::UserDataService>().Data();
};

TEST(AppVersionTest, VersionsAreComparedNumberByNumber) {
    EXPECT_LT(ParseAppVersion("1.13"), ParseAppVersion("1.13.0"));  // a missing number is lower than 0
    EXPECT_LT(ParseAppVersion("1.9.9"), ParseAppVersion("1.10"));
    for (const char* wrong : {"", "1", "1.", "1.a", "1.2.3.4.5", "-1.2", "1.2 beta"}) EXPECT_FALSE(ParseAppVersion(wrong));
}

TEST_F(PlayerSupportTest, EachPlayerGetsTheGiftOfTheirVersionOnce) {
    CompensationService service(player.stage->Services());
    configs.resetGiftPopup = {
        .enable = false, .updateVersions = {{"1.12.0", {"Coins", 1}}, {"1.14.0", {"Coins", 500}}, {"1.15.0", {"Coins", 2}}}};
    data.userProgress.coinsCount = 100;
    service.CheckAndGiftCompensationIfNeededAsync().Take();
    EXPECT_FALSE(player.IsOpen(CompensationPopup)) << "the gift is switched off";

    configs.resetGiftPopup.enable = true;
    auto gift = service.CheckAndGiftCompensationIfNeededAsync();
    player.Wait(1);
    ASSERT_TRUE(player.IsOpen(CompensationPopup));
    EXPECT_EQ(player.Find("Amount").Get<Engine::Label>()->text, "+500");
    EXPECT_EQ(data.userProgress.coinsCount, 100);
    player.Press("Claim");
    player.Wait(3);
    EXPECT_FALSE(player.IsOpen(CompensationPopup));
    EXPECT_EQ(data.userProgress.coinsCount, 600);
    service.CheckAndGiftCompensationIfNeededAsync().Take();
    EXPECT_EQ(data.userProgress.coinsCount, 600);

    // If the game was closed while the popup was open, the next start adds the coins without another popup.
    data.compensationData.compensations[0].received = false;
    service.CheckAndGiftCompensationIfNeededAsync().Take();
    EXPECT_EQ(data.userProgress.coinsCount, 1100);

    data.compensationData.compensations.clear();
    data.userProgress.currentLevel = 0;
    service.CheckAndGiftCompensationIfNeededAsync().Take();
    EXPECT_EQ(data.userProgress.coinsCount, 1100) << "a new player gets no compensation";
    data.userProgress.currentLevel = 12;
    configs.resetGiftPopup.updateVersions = {{"1.13", {}}};
    const auto empty = service.CheckAndGiftCompensationIfNeededAsync();
    player.Wait(1);
    EXPECT_TRUE(empty.IsDone()) << "a gift without a reward opens no popup";
}

TEST_F(PlayerSupportTest, TheCoinsOfAGiftAreAddedEvenIfTheirAnimationFails) {
    CompensationService service(player.stage->Services());
    configs.resetGiftPopup = {.enable = true, .updateVersions = {{"1.14.0", {"Coins", 500}}}};
    data.userProgress.coinsCount = 0;
    const auto gift = service.CheckAndGiftCompensationIfNeededAsync();
    player.Wait(1);
    player.stage->Services().Single<TopBar::HoodService>(
        [](Engine::Container&) -> std::unique_ptr<TopBar::HoodService> { throw std::runtime_error("broken"); });
    player.Press("Claim");
    EXPECT_TRUE(gift.IsDone());
    EXPECT_EQ(data.userProgress.coinsCount, 500);
}

struct Store : Platform::AppUpdateManager {
    std::optional<Platform::AppUpdateInfo> info;
    Engine::Task<std::optional<Platform::AppUpdateInfo>> GetAppUpdateInfo() override { co_return info; }
};

TEST_F(PlayerSupportTest, PlayersWithAnOldVersionAreAskedToUpdate) {
    Store store;
    NativeUpdateChecker checker(store, player.Get<Velmora::Logging::IGlobalLogger>());
    player.stage->Services().Instance(checker).As<IUpdateChecker>();
    UpdatePopupService service(player.stage->Services());
    const auto isForced = [&](const char* version, bool noContent = false) {
        configs.updatePopup.forcedUpdateAndroid = noContent ? "0.0.0" : version;
        configs.updatePopup.forcedUpdateNoContentAndroid = noContent ? version : "0.0.0";
        return service.CanShowHardUpdate(noContent).Take();
    };
    EXPECT_TRUE(isForced("1.15"));
    EXPECT_TRUE(isForced("1.14.3", true));
    EXPECT_FALSE(isForced("1.14.2"));
    EXPECT_FALSE(isForced("")) << "no version is configured";

    configs.updatePopup.enableNative = true;
    EXPECT_FALSE(isForced("1.15")) << "the store does not answer";
    store.info = {Platform::UpdateAvailability::UpdateAvailable, true};
    EXPECT_TRUE(isForced("1.15"));

    configs.updatePopup.softUpdateEnable = "1.15";
    configs.updatePopup.softUpdateCooldown = 24 * 60 * 60;
    const auto now = player.clock.UtcNow();
    data.updatePopupData.lastTimePopupShown = now - std::chrono::hours(23);
    EXPECT_FALSE(service.CanShowSoftUpdate());
    data.updatePopupData.lastTimePopupShown = now - std::chrono::hours(25);
    EXPECT_TRUE(service.CanShowSoftUpdate());
    network.isOnline = false;
    EXPECT_FALSE(service.CanShowSoftUpdate());
}

TEST_F(PlayerSupportTest, TheNumberOfOfflineLevelsIsLimited) {
    InternetReachability::InternetReachabilityPollingService internet(network, player.Get<Engine::Frame>(),
                                                                      player.Get<Velmora::Logging::IGlobalLogger>());
    InternetReachability::NoInternetGameChecker checker(configs.application, player.Get<Saves::UserDataService>(), internet);
    network.isOnline = false;
    player.Wait(1.5);
    checker.Initialize();
    configs.application.offlineLevels = 3;
    data.noInternet.levelsWithoutInternet = 2;
    EXPECT_TRUE(checker.CanPlayWithoutInternet());
    data.noInternet.levelsWithoutInternet = 3;
    player.Wait(1.5);
    EXPECT_FALSE(checker.CanPlayWithoutInternet());
    network.isOnline = true;
    player.Wait(1.5);
    EXPECT_TRUE(checker.CanPlayWithoutInternet());
    configs.application.offlineLevels = 0;
    EXPECT_FALSE(checker.CanPlayWithoutInternet());
}

TEST_F(PlayerSupportTest, ThePlayerIsAskedForARatingAsSoonAsThereIsANetwork) {
    RateUs::RateUsAvailabilityProvider rateUs(configs.rateUsConfig, player.Get<Saves::UserDataService>(), network);
    configs.rateUsConfig = {.enable = true, .levelsShow = {12}};
    data.userProgress.currentLevel = 12;
    EXPECT_TRUE(rateUs.IsCustomPopupAvailable());
    network.isOnline = false;
    EXPECT_FALSE(rateUs.IsCustomPopupAvailable());
    network.isOnline = true;
    data.userProgress.currentLevel = 13;
    EXPECT_TRUE(rateUs.IsCustomPopupAvailable()) << "the question was due after level 12, but there was no network";
    data.rateUsData.canShowRateUs = false;
    EXPECT_FALSE(rateUs.IsCustomPopupAvailable());
}

TEST_F(PlayerSupportTest, TheFeatureFlagSampleAndTheInventorySampleWork) {
    auto& services = player.stage->Services();
    Samples::InstallFeatureFlagSample(services);
    Samples::InstallInventorySample(services);
    auto& feature = services.Get<Configuration::Switched<Samples::IMyFeatureService>>();
    auto& definitions = configs.featureFlags.definitions;
    std::erase_if(definitions, [](const auto& flag) { return flag.key == "samples.feature_flag_test"; });
    feature->SetData("kept");
    feature->SetDataAndDoWork("forgotten");
    EXPECT_TRUE(feature->WaitSomething().IsDone());
    definitions.push_back({"samples.feature_flag_test", true});
    auto work = feature->WaitSomething();
    EXPECT_FALSE(work.IsDone());
    player.Wait(1.1);
    EXPECT_TRUE(work.IsDone());

    data.userProgress.coinsCount = 100;
    auto& shop = services.Get<Samples::SampleShopFeature>();
    EXPECT_FALSE(shop.CanAfford(101));
    EXPECT_FALSE(shop.TryPurchaseHint(101));
    EXPECT_TRUE(shop.TryPurchaseHint(40));
    shop.GrantLevelReward(5);
    const Configuration::NamedReward rewards[] = {{"Coins", 10}, {"Nonsense", 10}};
    services.Get<Samples::SampleRewardFeature>().GrantRewards(rewards);
    EXPECT_EQ(data.userProgress.coinsCount, 75);
}

}
}
