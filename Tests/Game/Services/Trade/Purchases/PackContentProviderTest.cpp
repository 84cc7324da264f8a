#include "Game/Services/Trade/Purchases/Contents/PackContentProvider.h"

#include "Game/Services/Foundation/Rewards/RewardEntries.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Services::Purchases {
namespace {

using Conditions::ConditionType;
using Rewards::RewardType;

struct PackContentProviderTest : PlayerFixture {
    PackContentProviderService& packs = Get<PackContentProviderService>();

    std::string Content(std::string_view packId, ContentId contentId = {}) {
        return Rewards::GetRewardEntriesForAnalytics(packs.GetPackContent(packId, contentId));
    }
};

TEST_F(PackContentProviderTest, TheContentOfAPackDependsOnItsIdAndOnThePlayer) {
    configs.shopConfig.shopBlocks.coinPacks = {
        {.id = "small", .amount = 100}, {.amount = 7}, {.id = "small", .amount = 999}, {.id = "pack", .amount = 1}};
    configs.noAdsPackContentConfig.packId = "pack";
    configs.noAdsPackContentConfig.contents = {
        {.contentId = "late",
         .priority = 9,
         .rewards = {{RewardType::Keys, 1}},
         .conditions = {{ConditionType::MinLevel, 50}}},
        {.contentId = "usual", .priority = 5, .rewards = {{RewardType::NoAds, 1}, {RewardType::Hint, 3}}},
        {.contentId = "", .priority = 5, .rewards = {{RewardType::Undo, 4}}}};
    configs.premiumCoinsPackContentConfig = {};
    configs.premiumCoinsPackContentConfig.packId = "premium";

    EXPECT_EQ(Content("pack"), "Coins: 1") << "before Initialize, only the coin pack with this id is known";
    packs.Initialize();
    configs.noAdsPackContentConfig = {};

    const struct {
        std::string_view packId;
        ContentId contentId;
        std::string_view content;
    } cases[] = {
        {"small", {}, "Coins: 100"},
        {"small", "whatever", "Coins: 100"},
        {"", {}, ""},
        {"noads", {}, "NoAds: 1"},
        {"NoAds", {}, ""},
        {"premium", {}, ""},
        {"pack", {}, "NoAds: 1, Hint: 3"},
        {"pack", "usual", "NoAds: 1, Hint: 3"},
        {"pack", "", "Undo: 4"},
        {"pack", "late", "Coins: 1"},  // needs level 50, so the coin pack with the same id is used
    };
    for (const auto& test : cases) EXPECT_EQ(Content(test.packId, test.contentId), test.content) << &test - cases;

    Data().userProgress.currentLevel = 60;
    EXPECT_EQ(Content("pack"), "Keys: 1");

    configs.shopConfig.shopBlocks.coinPacks.front().amount = 200;
    EXPECT_EQ(Content("small"), "Coins: 200");
}

}
}
