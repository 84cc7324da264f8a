#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Trade/Purchases/AlternativePurchaseCompletionSignal.h"

#include <gtest/gtest.h>

namespace Game::Services::Purchases {
namespace {

TEST(AlternativePurchaseCompletionSignalTest, OnlyRewardsOfCompletedPurchasesAreShown) {
    Engine::Container container;
    AlternativePurchaseCompletionSignal signal(container);
    size_t shown = 0;  // 10 for each screen, and 1 for each reward on it
    signal.SetRewardScreenHandler([&](const std::string&, const std::vector<Rewards::GameRewardEntry>& rewards) {
        shown += 10 + rewards.size();
        return []() -> Engine::Task<> { co_return; }();
    });
    const Rewards::GameRewardEntry coins{Rewards::RewardType::Coins, 5};
    signal.RaiseAsync("pack", false, {coins}).Take();
    signal.RaiseAsync("pack", true, {}).Take();
    EXPECT_EQ(shown, 0u);
    signal.RaiseAsync("pack", true, {coins}).Take();
    EXPECT_EQ(shown, 11u);
}

}
}
