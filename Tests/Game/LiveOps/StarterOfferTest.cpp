#include <gtest/gtest.h>

#include "Game/LiveOps/StarterOffer/StarterOfferRewardProcessor.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::StarterOffer {
namespace {

using enum OfferActivationResult;
using namespace std::chrono;

OfferTypeConfig Pack(std::string productId, std::vector<GameRewardEntry> rewards) {
    return {.productId = productId,
            .contents = {{.contentId = productId + "_content", .rewards = std::move(rewards)}},
            .timerDuration = 60,
            .offerCooldown = 10};
}

struct StarterOfferTest : testing::Test {
    TestPlayer player;
    Configuration::StarterOfferConfig& config = player.Get<Configuration::StarterOfferConfig>();
    Saves::UserData& data = player.Get<Saves::UserDataService>().Data();
    StarterOfferLifecycleController& offer = player.Get<StarterOfferLifecycleController>();
    StarterOfferRewardProcessor& processor = player.Get<StarterOfferRewardProcessor>();
    const UtcTime begin = player.clock.UtcNow();

    StarterOfferTest() {
        config = {.notPaid = true, .startAfterLevel = 3, .finishAfterLevel = 5};
        config.offerTypes = {Pack("a", {{RewardType::Coins, 100}}), Pack("b", {{RewardType::Coins, 200}}),
                             Pack("empty", {{RewardType::Coins, 0}})};
        data.starterOfferData = {};
        data.userProgress.currentLevel = 3;
    }
    OfferActivationResult VisitAfter(int secondsFromBegin) {
        player.clock.SetUtcNow(begin + seconds(secondsFromBegin));
        return offer.TryActivate();
    }
    int32_t Coins() { return player.Get<Services::Rewards::IRewardService>().GetBalance(RewardType::Coins).count; }
};

TEST_F(StarterOfferTest, PacksFollowEachOtherAfterTheirCooldown) {
    const struct {
        int second;
        OfferActivationResult result;
        int32_t offerType;
    } visits[] = {{0, NewShow, 0},  {59, Continued, 0},  {60, NotActive, 0}, {70, NotActive, 0},
                  {71, NewShow, 1}, {131, NotActive, 1}, {500, NotActive, 1}};
    for (const auto& [second, result, offerType] : visits) {
        EXPECT_EQ(VisitAfter(second), result) << second;
        EXPECT_EQ(data.starterOfferData.offerType, offerType) << second;
    }
    EXPECT_EQ(data.starterOfferData.finishReasonType, static_cast<int32_t>(OfferFinishReason::Expired));
    config.loopOffers = true;
    EXPECT_EQ(VisitAfter(501), NewShow);
    EXPECT_EQ(data.starterOfferData.offerType, 0) << "the empty pack is skipped";
}

TEST_F(StarterOfferTest, ARunningOfferContinuesWhenItsConditionsNoLongerHold) {
    data.userProgress.currentLevel = 2;
    EXPECT_EQ(VisitAfter(0), NotActive);
    data.userProgress.currentLevel = 5;
    EXPECT_EQ(VisitAfter(0), NotActive);
    data.userProgress.currentLevel = 4;
    data.shopData.purchasedMade = true;
    EXPECT_EQ(VisitAfter(0), NotActive);
    data.shopData.purchasedMade = false;
    EXPECT_EQ(VisitAfter(0), NewShow);
    data.userProgress.currentLevel = 5;
    data.shopData.purchasedMade = true;
    EXPECT_EQ(VisitAfter(1), Continued);
    EXPECT_EQ(VisitAfter(200), NotActive);
}

TEST_F(StarterOfferTest, TheOfferDoesNotStartWithoutContentForThisPlayer) {
    config.offerTypes.resize(1);
    config.offerTypes[0].contents[0].conditions = {{.type = Services::Conditions::ConditionType::MinLevel, .level = 100}};
    EXPECT_EQ(VisitAfter(0), NotActive);
    EXPECT_EQ(data.starterOfferData.showTimesCount, 0);
}

TEST_F(StarterOfferTest, PacksWithoutContentForThisPlayerAreSkipped) {
    config.offerTypes = {Pack("a", {{RewardType::Coins, 100}}), Pack("b", {{RewardType::Coins, 200}}),
                         Pack("c", {{RewardType::Coins, 300}})};
    const std::vector never{
        Services::Conditions::ConfigCondition{.type = Services::Conditions::ConditionType::MinLevel, .level = 100}};
    config.offerTypes[1].contents[0].conditions = never;
    config.loopOffers = true;
    VisitAfter(0);
    EXPECT_EQ(VisitAfter(71), NewShow);
    EXPECT_EQ(data.starterOfferData.offerType, 2);
    for (auto& type : config.offerTypes) type.contents[0].conditions = never;
    EXPECT_EQ(VisitAfter(200), NotActive);
}

TEST_F(StarterOfferTest, APackThatIsRemovedFromTheConfigurationIsReplaced) {
    VisitAfter(0);
    VisitAfter(71);
    config.offerTypes.resize(1);
    EXPECT_EQ(VisitAfter(72), Continued);
    EXPECT_EQ(data.starterOfferData.offerType, 0);
    EXPECT_EQ(data.starterOfferData.contentId, "a_content");
}

TEST_F(StarterOfferTest, EveryPaidPackIsGivenAndEndsTheOffer) {
    VisitAfter(0);
    VisitAfter(71);
    const int32_t coins = Coins();
    EXPECT_FALSE(processor.GiveReward("com.velmoragames.quillbrook.other", "main", false));
    EXPECT_TRUE(processor.GiveReward("com.velmoragames.quillbrook.a", "main", false));
    EXPECT_EQ(Coins(), coins + 100) << "a late order gives the previous pack";
    EXPECT_EQ(VisitAfter(72), NotActive);
    EXPECT_EQ(VisitAfter(1000), NotActive);
    EXPECT_EQ(data.starterOfferData.finishReasonType, static_cast<int32_t>(OfferFinishReason::Purchased));
    EXPECT_TRUE(processor.GiveReward("b", "main", false));
    EXPECT_EQ(Coins(), coins + 300);
    EXPECT_THROW(processor.GiveReward("empty", "main", false), std::runtime_error)
        << "after an exception, the store delivers the order again";
}

TEST_F(StarterOfferTest, TheMainRewardIsTheConfiguredOneOrCoins) {
    const std::vector<GameRewardEntry> rewards{
        {RewardType::Joker, 2}, {RewardType::Coins, 0}, {RewardType::Coins, 3000}, {RewardType::Hint, 1}};
    VisitAfter(0);
    const struct {
        const char* id;
        RewardType type;
        const char* text;
    } cases[] = {{"hint", RewardType::Hint, "x1"},
                 {" Coins ", RewardType::Coins, "x3\u00a0000"},
                 {"502", RewardType::Coins, "x3\u00a0000"},
                 {"Undo", RewardType::Coins, "x3\u00a0000"},
                 {"", RewardType::Coins, "x3\u00a0000"}};
    for (const auto& [id, type, text] : cases) {
        config.offerTypes[0].mainRewardId = id;
        const auto reward = player.Get<StarterOfferMainRewardResolver>().Resolve(rewards);
        EXPECT_EQ(reward.type, type) << id;
        EXPECT_EQ(reward.amountText, text) << id;
    }
}

}
}
