/*
 * Checks that rewards are read from JSON with a lenient type, and that lists of them are searched
 * and turned into a text for analytics.
 */
#include "Game/Services/Foundation/Rewards/RewardEntries.h"

#include <gtest/gtest.h>

#include "Engine/Records/RecordJson.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::Services::Rewards {
namespace {

TEST(RewardEntriesTest, TheTypeOfARewardIsReadByNameOrNumber) {
    // A number may be quoted or not, but a name must match in case. An unknown name gives None,
    // and the amount is still read.
    const std::pair<std::string, RewardType> cases[] = {
        {R"("Joker")", RewardType::Joker}, {R"("1500")", RewardType::InfiniteLives}, {"2", RewardType::Keys},
        {R"("joker")", RewardType::None},  {R"("Diamonds")", RewardType::None},
    };
    for (const auto& [type, expected] : cases) {
        const auto reward = Engine::FromJson<GameRewardEntry>(R"({"amount":3,"type":)" + type + "}");
        ASSERT_TRUE(reward) << type;
        EXPECT_EQ(reward->type, expected) << type;
        EXPECT_EQ(reward->amount, 3);
    }
}

TEST(RewardEntriesTest, RewardsAreListedForAnalyticsAndFoundByType) {
    const std::vector<GameRewardEntry> rewards{
        {RewardType::Coins, 50}, {RewardType::Joker, 1}, {RewardType::Stars, 3}, {RewardType::Coins, 7}};
    EXPECT_EQ(GetRewardEntriesForAnalytics(rewards), "Coins: 50, WildJoker: 1, Stars: 3, Coins: 7");
    // The first match counts: 50, not the sum 57. An absent type gives the third argument, 9.
    EXPECT_EQ(GetRewardAmount(rewards, RewardType::Coins), 50);
    EXPECT_EQ(GetRewardAmount(rewards, RewardType::Keys, 9), 9);
    EXPECT_TRUE(HasReward(rewards, RewardType::Stars));
}

}
}
