#include <gtest/gtest.h>

#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Trade/WebShop/AppChargeContracts.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Shop {
namespace {

TEST(PaymentChoicePopupTest, TheChoiceOfThePlayerIsReturned) {
    const std::pair<const char*, PaymentChoiceResult> choices[] = {{"Native", PaymentChoiceResult::BuyInApp},
                                                                   {"Close", PaymentChoiceResult::Cancelled}};
    for (const auto& [button, result] : choices) {
        TestPlayer player;
        const Engine::TaskSource<PaymentChoiceResult> chosen;
        player.Open(GameWindowsNames::PaymentChoicePopup,
                    PaymentChoicePopupPayload{chosen, "largecoinpack", "web_largecoinpack", "shop"});
        player.Press(button);
        player.Wait(2);
        ASSERT_TRUE(chosen.IsDone()) << button;
        auto answer = [](auto source) -> Engine::Task<PaymentChoiceResult> { co_return co_await source.Wait(); }(chosen);
        EXPECT_EQ(answer.Take(), result) << button;
    }
}

TEST(PaymentChoicePopupTest, AWebShopThatFailsLeavesTheChoiceOpen) {
    struct BrokenCheckout : Services::WebShop::IAppChargeCheckout {
        Engine::Task<bool> PurchaseAsync(std::string, std::string, Engine::CancellationToken) override {
            throw std::runtime_error("broken");
        }
    } broken;
    TestPlayer player(
        [&](Engine::Container& container) { container.Instance<Services::WebShop::IAppChargeCheckout>(broken); });
    const Engine::TaskSource<PaymentChoiceResult> chosen;
    player.Open(GameWindowsNames::PaymentChoicePopup,
                PaymentChoicePopupPayload{chosen, "largecoinpack", "web_largecoinpack", "shop"});
    player.Press("Alternative");
    EXPECT_FALSE(chosen.IsDone());
    EXPECT_TRUE(player.Find("Alternative").Get<Engine::Button>()->interactable);
    player.Press("Close");
    player.Wait(2);
    EXPECT_TRUE(chosen.IsDone());
}

}
}
