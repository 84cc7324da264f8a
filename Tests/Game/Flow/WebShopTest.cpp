#include <gtest/gtest.h>

#include "Engine/Web/Client.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Trade/Purchases/IAlternativePaymentProvider.h"
#include "Game/Services/Trade/Purchases/IPaymentChoiceAvailability.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"
#include "Modules/Logging/LogManager.h"
#include "Platform/Store/StoreCountryBridge.h"
#include "Tests/Game/CloudSave/HeadlessPhone.h"
#include "Tests/Game/Flow/Shopper.h"

namespace Game {
namespace {

using Services::Windows::GameWindowsNames::PaymentChoicePopup;

struct OpenStore : Services::Purchases::IAPPurchaseService {
    bool IsInitialized() const override { return true; }
    const Services::Purchases::StoreProduct* GetProduct(std::string_view) const override { return &pack; }
    Services::Purchases::StoreProduct pack{.id = Shopper::Pack, .localizedPriceString = "$19.99"};
};

struct Customer : Phone {
    Customer()
        : Phone([this](Engine::Container& container) {
              container.Instance<Services::Purchases::IAPPurchaseService>(store);
          }) {}

    void StartShopping() {
        Start();
        WaitUntil(
            [this] { return Get<Services::Purchases::IPaymentChoiceAvailability>().WillShowPaymentChoice(Shopper::Pack); });
        WaitFor(Services::Windows::WindowsNames::GameplayWindow);
    }
    // Starts to buy the pack, and presses a button in the window that offers the ways to pay. "Native" leads to the
    // platform's store, and "Alternative" to the web shop.
    void Choose(const std::string& way) {
        result.reset();
        RunInBackground([](Customer& self) -> Engine::Task<> {
            auto& webShop = self.Get<Services::Purchases::IAlternativePaymentProvider>();
            self.result = co_await webShop.TryHandleAsync(Shopper::Pack, "shop");
        }(*this));
        WaitUntil([this] { return IsOpen(PaymentChoicePopup); });
        Wait(1);
        // Looks only at the newest payment window. Other windows have a "Close", too, and the previous payment window
        // may still be closing.
        Engine::Object* button = nullptr;
        const auto find = [&](const auto& self, Engine::Object& object) -> void {
            if (!object.IsActive()) return;
            if (object.Name() == "Panel" && object.Find("Ways")) button = object.Find("**/" + way);
            for (const auto& child : object.Children()) self(self, *child);
        };
        find(find, *Application().world.Root().Find("Layers"));
        if (!button) throw std::runtime_error("there is no button " + way + "; open windows: " + OpenWindows());
        Press(*button);
        WaitUntil([this] { return result.has_value(); });
    }
    // Presses a button on the web page that was opened last, or `pagesBefore` pages earlier.
    void Answer(const std::string& choice, size_t pagesBefore = 0) {
        AnswerPage(browser.opened.rbegin()[pagesBefore], choice);
    }
    void ShiftClock(std::chrono::days by) {
        auto& clock = const_cast<Engine::Clock&>(Get<Engine::Frame>().Clock());
        dynamic_cast<Engine::ManualClock&>(clock).SetUtcNow(clock.UtcNow() + by);
    }
    int32_t Coins() {
        Get<Services::Economy::CoinAwardService>().FlushPending();
        return Get<Services::Saves::UserDataService>().Data().userProgress.coinsCount;
    }

    OpenStore store;
    std::optional<bool> result;
};

TEST(WebShopTest, TheLogSaysWhyTheWebShopIsHidden) {
    Platform::StoreCountryStandIn store;
    store.answer = {.nativeStatus = 3};
    Phone player([&](Engine::Container& container) { container.Instance<Platform::StoreCountryBridge>(store); });
    player.Start();
    player.WaitFor(Services::Windows::WindowsNames::GameplayWindow);
    const std::string log = Engine::Files::Read(player.Folder() / "Current.log").value_or("");
    EXPECT_NE(log.find("Store country not resolved, status: Failed"), std::string::npos) << log;
    EXPECT_NE(log.find("Hidden - store country is unknown"), std::string::npos) << log;
}

TEST(WebShopTest, APackThatIsPaidInTheBrowserIsGivenOnce) {
    Customer player;
    player.StartShopping();
    const int32_t coins = player.Coins();
    player.Choose("Alternative");
    EXPECT_EQ(player.result, true);
    ASSERT_EQ(player.browser.opened.size(), 1u);
    EXPECT_EQ(player.Coins(), coins);
    player.Answer("pay");
    player.WaitUntil([&] { return player.Coins() != coins; });
    EXPECT_EQ(player.Coins(), coins + Shopper::WebCoins);
    player.Kill();
    player.StartShopping();
    player.Wait(30);
    EXPECT_EQ(player.Coins(), coins + Shopper::WebCoins);
}

TEST(WebShopTest, BuyingNoAdsInTheWebShopRemovesAdsAndMarksThePlayerAsABuyer) {
    Customer player;
    player.StartShopping();
    player.Choose("Alternative");
    // While the web page is open, the configuration changes: the offer on this page now gives the product "noads".
    for (auto& product : player.Get<Services::Configuration::AppChargePaymentConfig>().products) {
        if (product.productId == "largecoinpack") product.productId = "noads";
    }
    player.Answer("pay");
    const auto& shop = player.Get<Services::Saves::UserDataService>().Data().shopData;
    player.WaitUntil([&] { return shop.adsRemoved; });
    EXPECT_TRUE(shop.purchasedMade);
}

TEST(WebShopTest, ACancelledPaymentGivesNothingAndCanBeRepeated) {
    Customer player;
    player.StartShopping();
    player.WinLevel();
    player.LeaveLevel();
    player.WaitFor(Services::Windows::WindowsNames::MainWindow);
    player.Wait(3);
    const int32_t coins = player.Coins();
    std::vector<bool> outcomes;
    const auto listening = player.Get<Services::Purchases::IAlternativePurchaseCompletionSignal>().Completed.Subscribe(
        [&](const std::string&, bool isBought) { outcomes.push_back(isBought); });
    player.Choose("Close");
    EXPECT_EQ(player.result, true) << "closing the window does not lead to the platform's store";
    player.Choose("Native");
    EXPECT_EQ(player.result, false) << "the purchase continues in the platform's store";
    EXPECT_TRUE(player.browser.opened.empty());

    player.Choose("Alternative");
    player.Answer("cancel");
    player.WaitUntil([&] { return !outcomes.empty(); });
    EXPECT_EQ(player.Coins(), coins);

    player.Choose("Alternative");
    player.Choose("Alternative");
    player.Answer("pay");
    player.Answer("pay", 1);
    player.WaitUntil([&] { return player.Coins() == coins + 2 * Shopper::WebCoins; });
    EXPECT_EQ(outcomes, (std::vector<bool>{false, true, true}));
}

TEST(WebShopTest, APaidPackIsGivenOnceHoweverThePlayerBehaves) {
    struct Story {
        const char* name;
        void (*happens)(Customer& player);
    };
    const Story stories[] = {
        {"two pages, the first one refused and then the other one paid",
         [](Customer& player) {
             player.Choose("Alternative");
             player.Choose("Alternative");
             player.Answer("cancel", 1);
             player.Wait(3);
             player.Answer("pay");
         }},
        {"two pages, one paid and then the other one refused",
         [](Customer& player) {
             player.Choose("Alternative");
             player.Choose("Alternative");
             player.Answer("pay", 1);
             player.Wait(3);
             player.Answer("cancel");
         }},
        {"two pages, the first one paid and the other one left open",
         [](Customer& player) {
             player.Choose("Alternative");
             player.Choose("Alternative");
             player.Answer("pay", 1);
         }},
        {"pays after two hours",
         [](Customer& player) {
             player.Choose("Alternative");
             player.StayInBackground(2 * 3600);
             player.Answer("pay");
         }},
        {"the clock was set back meanwhile",
         [](Customer& player) {
             player.Choose("Alternative");
             player.ShiftClock(-std::chrono::days(2));
             player.Answer("pay");
         }},
        {"the clock was set forward meanwhile",
         [](Customer& player) {
             player.Choose("Alternative");
             player.ShiftClock(std::chrono::days(2));
             player.Answer("pay");
         }},
        {"pays after three days",
         [](Customer& player) {
             player.Choose("Alternative");
             player.StayInBackground(3 * 86400);
             player.Answer("pay");
         }},
        {"the pack has fewer coins by now",
         [](Customer& player) {
             player.Choose("Alternative");
             for (auto& pack : player.Get<Services::Configuration::ShopConfig>().shopBlocks.coinPacks) pack.amount = 1;
             player.Answer("pay");
         }},
    };
    Customer player;
    player.StartShopping();
    player.Wait(3);
    for (const auto& [name, happens] : stories) {
        SCOPED_TRACE(name);
        const int32_t coins = player.Coins();
        happens(player);
        player.WaitUntil([&] { return player.Coins() != coins; });
        player.Wait(20);
        EXPECT_EQ(player.Coins(), coins + Shopper::WebCoins);
    }
}

TEST(WebShopTest, APaidPackIsGivenOnceEvenIfASaveFails) {
    Customer player;
    player.StartShopping();
    player.Wait(3);
    const int32_t coins = player.Coins();
    player.Choose("Alternative");
    // A folder in the place of the save's temporary file makes each write fail.
    const auto obstacle =
        player.Get<Velmora::Logging::LogManager>().PathToLogs().parent_path() / "Data" / "playerSaveData2.bin.tmp";
    std::filesystem::create_directories(obstacle / "full");
    player.Answer("pay");
    player.WaitUntil([&] { return player.Coins() != coins; });
    player.Wait(0.5);
    std::filesystem::remove_all(obstacle);
    player.RunInBackground(player.Get<Services::Saves::UserDataService>().SavePlayerDataAsync());
    player.Wait(1);
    player.Kill();
    player.StartShopping();
    player.Wait(10);
    EXPECT_EQ(player.Coins(), coins + Shopper::WebCoins);
}

TEST(WebShopTest, APaidPackIsGivenOnceWheneverTheGameIsKilled) {
    Customer player;
    for (const int frames : {0, 2, 4, 6, 8, 12, 20, 60}) {
        player.StartShopping();
        player.Wait(3);
        const int32_t coins = player.Coins();
        player.Choose("Alternative");
        player.Answer("pay");
        player.Wait(frames / 60.0);
        player.Kill();
        player.StartShopping();
        player.WaitUntil([&] { return player.Coins() != coins; });
        player.Wait(3);
        EXPECT_EQ(player.Coins(), coins + Shopper::WebCoins) << frames;
    }
}

TEST(WebShopTest, PaymentsAreCheckedAgainWhenThePlayerReturnsToTheGame) {
    Services::SharedBackend backend;
    Customer player;
    player.backend = backend.Url();
    player.StartShopping();
    player.Wait(3);
    const int32_t coins = player.Coins();
    player.Get<Services::Configuration::AlternativePaymentTuningConfig>().unacknowledgedMarkerTtlMinutes = 1;
    player.Choose("Alternative");
    player.Wait(70);  // the game stops waiting for the payment
    backend.SimulateFault({.route = "transactions/completed", .times = 1000, .status = 503});
    player.Answer("pay");
    player.Wait(60);
    EXPECT_EQ(player.Coins(), coins);
    backend.EndFaults();
    player.Wait(60);
    player.Application().windowEvent.Fire(Engine::Drawing::FocusEvent{false});
    player.Wait(1);
    player.Application().windowEvent.Fire(Engine::Drawing::FocusEvent{true});
    player.WaitUntil([&] { return player.Coins() == coins + Shopper::WebCoins; });
}

}
}
