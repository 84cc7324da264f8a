#include "Game/Shop/ShopRewardProcessor.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Shop {
namespace {

using Services::Rewards::GameRewardEntry;
using Services::Rewards::RewardType;

struct OnePack : IPackContentProvider {
    std::vector<GameRewardEntry> GetPackContent(std::string_view packId, Services::Purchases::ContentId) const override {
        if (packId != "big_pack" && packId != "piggybank") return {};
        return {{RewardType::Coins, 500}, {RewardType::ReviveMoves, 5}, {RewardType::Stars, 0}, {RewardType::Joker, 3}};
    }
};

struct PiggyBank : IShopProductExcluder {
    bool Excludes(std::string_view productId) const override { return productId == "piggybank"; }
};

struct ShopRewardProcessorTest : Services::PlayerFixture {
    OnePack packs;
    PiggyBank piggyBank;
    ShopRewardProcessor shop{
        Get<Services::Saves::UserDataService>(), packs, Get<Services::Rewards::IRewardService>(), {&piggyBank}};
};

TEST_F(ShopRewardProcessorTest, TheShopGivesTheContentOfAPackUnlessAnOfferDoes) {
    for (const char* other : {"", "unknown", "com.velmoragames.quillbrook.", "com.velmoragames.quillbrook.piggybank"}) {
        shop.GiveReward(other, "shop", false);
    }
    EXPECT_TRUE(analytics.lines.empty());
    shop.GiveReward("com.velmoragames.quillbrook.big_pack", "win", false);
    EXPECT_EQ(analytics.lines, (std::vector<std::string>{"+500 coins =500 shop win", "+3 booster_joker =2 shop win"}));
    shop.GiveReward("big_pack", "win", true);
    EXPECT_EQ(CoinsInSave(), 500);
    EXPECT_EQ(Data().pendingCoinAwards.awards.at(0).amount, 500);
}

}
}
