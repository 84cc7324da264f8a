#include <gtest/gtest.h>

#include "Engine/Web/Client.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Economy/CoinAwardService.h"
#include "Game/Services/Purchases/IAlternativePaymentProvider.h"
#include "Game/Services/Purchases/IPaymentChoiceAvailability.h"
#include "Platform/Device/UrlOpener.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Windows::GameWindowsNames::PaymentChoicePopup;

constexpr const char* Pack = "com.velmoragames.quillbrook.largecoinpack";
constexpr int32_t PackCoins = 18000 + 2700;  // and 15 % more in the web shop

// Somebody with a browser beside the game.
struct Customer : Phone {
    Customer() : Phone([this](Engine::Container& container) { container.Instance<Platform::UrlOpener>(browser); }) {}

    void StartShopping() {
        Start();
        WaitUntil([this] { return Get<Services::Purchases::IPaymentChoiceAvailability>().WillShowPaymentChoice(Pack); });
    }
    // Wants the pack, and chooses in the window where to pay.
    void Choose(const std::string& way) {
        result.reset();
        Keep([](Customer& self) -> Engine::Task<> {
            auto& webShop = self.Get<Services::Purchases::IAlternativePaymentProvider>();
            self.result = co_await webShop.TryHandleAsync(Pack, "shop");
        }(*this));
        WaitUntil([this] { return IsOpen(PaymentChoicePopup); });
        Wait(1);
        Press(way);
        WaitUntil([this] { return result.has_value(); });
    }
    // Presses a button on the page that was opened last.
    void Answer(const std::string& choice) {
        auto answer = Get<Engine::Web::Client>().Send({.method = Engine::Web::Method::Post,
                                                       .url = browser.opened.back(),
                                                       .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                                                       .body = "choice=" + choice});
        WaitUntil([&] { return answer.IsDone(); });
    }
    // Those that fly to their counter are the player's, too.
    int32_t Coins() {
        Get<Services::Economy::CoinAwardService>().FlushPending();
        return Get<Services::Saves::UserDataService>().Data().userProgress.coinsCount;
    }

    Platform::UrlOpenerStandIn browser;
    std::optional<bool> result;
};

TEST(WebShopTest, WhatIsPaidForInTheBrowserIsThereOnce) {
    Customer player;
    player.StartShopping();
    const int32_t coins = player.Coins();
    player.Choose("Alternative");
    EXPECT_EQ(player.result, true);
    ASSERT_EQ(player.browser.opened.size(), 1u);
    EXPECT_EQ(player.Coins(), coins);
    player.Answer("pay");
    player.WaitUntil([&] { return player.Coins() != coins; });
    EXPECT_EQ(player.Coins(), coins + PackCoins);
    player.Kill();
    player.StartShopping();
    player.Wait(30);
    EXPECT_EQ(player.Coins(), coins + PackCoins);
}

}
}
