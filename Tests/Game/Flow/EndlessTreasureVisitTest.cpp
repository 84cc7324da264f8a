#include <gtest/gtest.h>

#include "Game/Flow/DesktopAds.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/Notices/HouseAd.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Game/Services/Trade/Purchases/IPaymentChoiceAvailability.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"
#include "Game/Testers/CheatRegistry.h"
#include "Game/Testers/TestersInstaller.h"
#include "Platform/Device/Device.h"
#include "Platform/Store/StoreStandIn.h"
#include "Tests/Game/Flow/Balance.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace Services::Windows;
using namespace std::chrono;
using LiveOps::EndlessTreasure::EndlessTreasureService;

// The endless treasure runs on Saturdays.
void LiveOnSaturday(Engine::Container& container) {
    Testers::InstallTesters(container);
    Services::Time::InstallTestServerTime(container, [](Services::Time::TestServerTime& time) {
        time.shift = sys_days(January / 10 / 2026) + hours(12) - time.frame.Clock().UtcNow();
    });
}

struct Finder : Phone {
    explicit Finder(std::function<void(Engine::Container&)> change = LiveOnSaturday) : Phone(std::move(change)) {
        SavePlayerWithWonLevels(30);
        Start();
        WaitFor(WindowsNames::MainWindow);
        WaitUntil([this] { return Get<Services::Purchases::IAPPurchaseService>().IsInitialized(); });
    }
};

// Some gifts are free, others cost a watched video or money. The gifts also fill a bar, and a full bar gives another
// reward.
TEST(EndlessTreasureVisitTest, AllGiftsOfTheChainCanBeTaken) {
    Finder phone;
    auto& treasure = phone.Get<EndlessTreasureService>();
    ASSERT_TRUE(treasure.IsRunning());

    Balance expected = CountAll(phone);
    for (const auto& step : treasure.GetPopupState().allSteps) Add(expected, step.rewards);
    for (const auto& bar : phone.Get<Services::Configuration::EndlessTreasureConfig>().events[0].resourceAwards) {
        Add(expected, bar.rewards);
    }
    auto& cheats = phone.Get<Testers::CheatRegistry>();
    cheats.EnsureInitialized();
    cheats.TryGet("[EndlessTreasure] Force show popup")->action();
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::EndlessTreasurePopup); });
    phone.Wait(1);

    const auto pressOneOf = [&](std::initializer_list<const char*> names) {
        for (auto* button : phone.Buttons()) {
            if (std::ranges::find(names, button->Name()) != names.end()) return phone.Press(*button);
        }
    };
    bool isLong = false;
    for (double time = 0; !treasure.GetPopupState().isCompleted && time < 200; time += 1) {
        pressOneOf({"Claim", "Watch", "Screen", "Buy", "Collect", "Continue", "Reward"});
        phone.Wait(1);
        // Halfway, a cheat switches to the extended layout, so that the test covers both layouts.
        if (!isLong && treasure.GetPopupState().currentStepIndex == 6) {
            cheats.TryGet("[EndlessTreasure] Toggle layout (compact/extended)")->action();
            isLong = true;
        }
    }
    EXPECT_TRUE(treasure.GetPopupState().isCompleted) << phone.OpenWindows();
    phone.Wait(6);
    pressOneOf({"Screen"});
    phone.WaitUntil([&] { return phone.IsShown("Completed"); });
    EXPECT_EQ(CountAll(phone), expected);
    phone.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_FALSE(treasure.IsRunning());
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

// After a free gift, a gift with a price moves to the same place.
TEST(EndlessTreasureVisitTest, APlayerWhoKeepsTappingTakesOnlyFreeGifts) {
    Finder phone;
    auto& save = phone.Get<Services::Saves::UserDataService>().Data<Services::Saves::EndlessTreasureData>();
    save.currentStepIndex = 4;
    int purchases = 0;
    phone.Get<Platform::StoreStandIn>().sheet = [&](const auto&) -> Engine::Task<bool> {
        ++purchases;
        co_return false;
    };
    phone.RunInBackground(phone.Get<EndlessTreasureService>().TryShowPopupAsync("widget"));
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::EndlessTreasurePopup); });
    phone.Wait(1);
    const auto* button = phone.Application().world.Root().Find("Layers/**/Claim");
    const auto place = button->Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
    const auto tap = [&] {
        phone.Application().touches.Down(0, place);
        phone.Wait(0.05);
        phone.Application().touches.Up(0, place);
        phone.Wait(0.15);
    };
    for (int i = 0; i < 75; ++i) tap();
    EXPECT_EQ(save.currentStepIndex, 5);
    EXPECT_EQ(purchases, 0);
    phone.Wait(1);
    tap();
    phone.Wait(1);
    EXPECT_EQ(purchases, 1) << "after a pause the price can be pressed";
}

TEST(EndlessTreasureVisitTest, ThePopupDoesNotOpenInALevel) {
    Finder phone;
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    phone.Press("Play");
    phone.RunInBackground(phone.Get<EndlessTreasureService>().TryShowPopupAsync("widget"));
    phone.WaitUntil([&] { return phone.IsOpen(WindowsNames::GameplayWindow); });
    phone.Wait(3);
    EXPECT_FALSE(phone.IsOpen(GameWindowsNames::EndlessTreasurePopup)) << phone.OpenWindows();
    EXPECT_EQ(phone.errors, std::vector<std::string>());
}

TEST(EndlessTreasureVisitTest, APurchaseThatIsRetriedAfterANetworkErrorFillsTheBar) {
    Finder phone;
    auto& save = phone.Get<Services::Saves::UserDataService>().Data<Services::Saves::EndlessTreasureData>();
    save.currentStepIndex = 5;
    save.currentResourceRewardIndex = 1;
    save.resourceProgress = 6;
    phone.RunInBackground(phone.Get<EndlessTreasureService>().TryShowPopupAsync("widget"));
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::EndlessTreasurePopup); });
    phone.Wait(1);
    auto& network = phone.Get<Platform::Device>().network;
    const auto usual = std::exchange(network, Platform::NetworkReachability::None);
    phone.Wait(1);
    phone.Press("Claim");
    phone.Wait(3);
    network = usual;
    phone.Wait(1);
    phone.Press("Retry");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::EndlessTreasureGiftPopup); });
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(EndlessTreasureVisitTest, ALatePurchaseStillGivesTheRewardOfTheFullBar) {
    Finder phone;
    auto& save = phone.Get<Services::Saves::UserDataService>().Data();
    auto& treasure = save.endlessTreasureData;
    treasure.currentStepIndex = 5;
    treasure.currentResourceRewardIndex = 1;
    treasure.resourceProgress = 6;
    phone.RunInBackground(phone.Get<EndlessTreasureService>().TryShowPopupAsync("widget"));
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::EndlessTreasurePopup); });
    phone.Wait(1);
    phone.Get<Platform::StoreStandIn>().answerSeconds = 20;
    phone.Press("Claim");
    phone.Wait(15);
    ASSERT_EQ(phone.OpenWindows(), "MainWindow EndlessTreasurePopup");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::RewardsScreen); });
    phone.Wait(3);
    EXPECT_FALSE(phone.IsOpen(GameWindowsNames::EndlessTreasureGiftPopup)) << "the rewards of the purchase are shown first";
    phone.Press("TapCatcher");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::EndlessTreasureGiftPopup); });
    phone.Wait(3);
    phone.Press("Screen");
    phone.WaitUntil([&] { return !phone.IsOpen(GameWindowsNames::EndlessTreasureGiftPopup); });
    EXPECT_EQ(treasure.currentResourceRewardIndex, 2);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(EndlessTreasureVisitTest, AGiftIsNotTakenIfThePlayerLeavesThePaymentChoice) {
    Finder phone;
    auto& treasure = phone.Get<EndlessTreasureService>();
    phone.Get<Services::Saves::UserDataService>().Data<Services::Saves::EndlessTreasureData>().currentStepIndex = 5;
    const std::string gift = treasure.GetPopupState().allSteps[5].productId;
    phone.Get<Services::Configuration::AppChargePaymentConfig>().products.front().productId = gift;
    phone.WaitUntil(
        [&] { return phone.Get<Services::Purchases::IPaymentChoiceAvailability>().WillShowPaymentChoice(gift); });

    auto claim = treasure.TryClaimCurrentStepAsync("widget", {});
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::PaymentChoicePopup); });
    phone.Wait(1);
    phone.Press("Close");
    phone.WaitUntil([&] { return claim.IsDone(); });
    EXPECT_FALSE(claim.Take());
    EXPECT_EQ(treasure.GetPopupState().currentStepIndex, 5);
}

TEST(EndlessTreasureVisitTest, AWatchedVideoGivesItsRewardEvenIfTheEventHasEnded) {
    Finder phone([](Engine::Container& container) {
        LiveOnSaturday(container);
        Flow::InstallDesktopAds(container, Platform::MaxStandIn::Supply::Plenty);
    });
    auto& save = phone.Get<Services::Saves::UserDataService>().Data();
    save.endlessTreasureData.currentStepIndex = 2;
    phone.RunInBackground(phone.Get<EndlessTreasureService>().TryShowPopupAsync("widget"));
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::EndlessTreasurePopup); });
    phone.WaitUntil([&] { return phone.Get<Services::Ads::IAdsServiceProvider>().RewardedReady(); });
    phone.Wait(1);
    const int32_t hints = save.userProgress.boosterHintCount;
    phone.Press("Watch");
    phone.WaitUntil([&] { return phone.IsOpen(Notices::HouseAdPayload::WindowId); });
    phone.Get<Services::Time::TestServerTime>().shift += days(2);
    phone.Get<Services::Time::TestServerTime>().OnTimeSynced.Fire();
    phone.Wait(6);
    phone.Press(*phone.Buttons().back());  // closes the video; no other button can be pressed
    phone.Wait(8);
    EXPECT_FALSE(phone.Get<EndlessTreasureService>().IsRunning());
    EXPECT_EQ(save.userProgress.boosterHintCount, hints + 1);
    EXPECT_EQ(phone.TextOf("Board/Bar/Count"), "1 / 5");
    EXPECT_EQ(phone.errors, std::vector<std::string>());
}

TEST(EndlessTreasureVisitTest, APurchaseCanBeConfirmedOrCancelledAfterTheEventHasEnded) {
    struct Way {
        const char* name;
        bool isBought;
        hours later;
        int32_t step;
        const char* bar;
    };
    for (const Way& way : {Way{"bought after the event has ended", true, hours(60), 6, "3 / 8"},
                           Way{"cancelled after the next event has begun", false, weeks(1), 0, "0 / 5"}}) {
        SCOPED_TRACE(way.name);
        Finder phone;
        auto& save = phone.Get<Services::Saves::UserDataService>().Data<Services::Saves::EndlessTreasureData>();
        save.currentStepIndex = 5;
        save.currentResourceRewardIndex = 1;
        phone.RunInBackground(phone.Get<EndlessTreasureService>().TryShowPopupAsync("widget"));
        phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::EndlessTreasurePopup); });
        phone.Wait(1);

        Engine::TaskSource<bool> answer;
        phone.Get<Platform::StoreStandIn>().sheet = [answer](const auto&) -> Engine::Task<bool> {
            co_return co_await answer.Wait();
        };
        phone.Press("Claim");
        phone.Wait(1);
        auto& time = phone.Get<Services::Time::TestServerTime>();
        time.shift += way.later;
        time.OnTimeSynced.Fire();
        answer.SetValue(way.isBought);
        phone.Wait(3);
        if (way.isBought) phone.Press("TapCatcher");
        phone.Wait(6);
        EXPECT_EQ(save.currentStepIndex, way.step);
        EXPECT_EQ(phone.TextOf("Board/Bar/Count"), way.bar);
        EXPECT_EQ(phone.errors, std::vector<std::string>());
    }
}
}
}
