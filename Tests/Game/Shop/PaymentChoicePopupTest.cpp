#include <gtest/gtest.h>

#include "Game/Services/Windows/Window.h"
#include "Tests/Game/Windows/Player.h"

namespace Game::Shop {
namespace {

TEST(PaymentChoicePopupTest, WhoeverAsksHearsWhatThePlayerHasChosen) {
    const std::pair<const char*, PaymentChoiceResult> choices[] = {{"Native", PaymentChoiceResult::BuyInApp},
                                                                   {"Close", PaymentChoiceResult::Cancelled}};
    for (const auto& [button, result] : choices) {
        Player player;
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

}
}
