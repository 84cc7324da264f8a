#include "Game/Services/Content/Catalogues/RewardAmountText.h"

#include <gtest/gtest.h>

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Tests/Game/Services/Content/Localization/EnglishTimes.h"

namespace Game::Services::Catalogues {
namespace {

using Rewards::RewardType;

TEST(RewardAmountTextTest, TheTextIsAnAmountOrATimeOrTheNameOfTheReward) {
    const Localization::EnglishTimes formatter;
    EXPECT_EQ(GetRewardAmountText({RewardType::Coins, 12345}, formatter, LargeAmounts::Plain), "x12345");
    EXPECT_EQ(GetRewardAmountText({RewardType::Coins, 12345}, formatter), "x12\u00A0345");
    EXPECT_EQ(GetRewardAmountText({RewardType::NoAds, 1}, formatter), "Rewards/NoAds");
    EXPECT_EQ(GetRewardAmountText({RewardType::InfiniteLives, 3600}, formatter), "01h");
}

}
}
