#include <gtest/gtest.h>

#include "Game/LiveOps/DecoyOffer/DecoyOfferPopup.h"
#include "Game/LiveOps/DecoyOffer/DecoyOfferRewardProcessor.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::DecoyOffer {
namespace {

using namespace std::chrono_literals;
using enum OfferActivationResult;
using Services::Rewards::RewardType;

constexpr UtcTime Saturday = std::chrono::sys_days(std::chrono::January / 10 / 2026) + 8h;
constexpr auto Week = 168h;

DecoyOfferConfig_TypeEntry Pack(std::string id, std::vector<Configuration::NamedReward> rewards,
                                std::vector<Configuration::DecoyOfferConfig_TagEntry> tag = {}) {
    return {.id = std::move(id), .contents = {{.contentId = "Usual", .rewards = std::move(rewards), .tag = std::move(tag)}}};
}

struct DecoyOfferTest : testing::Test {
    DecoyOfferTest() {
        data.userProgress.currentLevel = 30;
        config.notPaid = config.repeatable = true;
        config.totalShows = 2;
        auto& liveOps = player.Get<Services::LiveOps::LiveOpsService>();
        liveOps.BootAsync({{{.id = "decoy_offer", .enable = true}}}, {&service}).Take();
    }

    OfferActivationResult VisitAt(UtcTime time) {
        player.clock.SetUtcNow(time);
        return player.Get<DecoyOfferLifecycleController>().TryActivate();
    }
    int32_t Deliver(const std::string& product) {
        const int32_t before = data.userProgress.coinsCount;
        player.Get<DecoyOfferRewardProcessor>().GiveReward("com.velmoragames.quillbrook." + product, "main", false);
        player.Get<Services::Purchases::IPurchaseOrchestrator>().OnPurchaseCompleted.Fire(product, true);
        player.Wait(0.5);
        return data.userProgress.coinsCount - before;
    }
    bool IsButtonShown() {
        player.Get<DecoyOfferLifecycleController>().StartTimer();
        player.Get<DecoyOfferWidget>().RefreshWidget();
        const auto* state = player.Get<Services::Widgets::WidgetStateWatcher>().TryGet("decoy_offer");
        return state && state->IsActive();
    }
    Engine::Object& Column(size_t index) { return *player.Find("Columns").Children()[index]; }
    std::vector<std::string> RowsOf(size_t column) {
        std::vector<std::string> texts;
        for (const auto& row : Column(column).Find("Card/Rewards")->Children()) {
            const auto& text = *row->Find("Text");
            texts.push_back(text.IsActive() ? text.Get<Engine::Label>()->text : "");
        }
        return texts;
    }

    TestPlayer player;
    Configuration::DecoyOfferConfig& config = player.Get<Configuration::DecoyOfferConfig>();
    Saves::UserData& data = player.Get<Saves::UserDataService>().Data();
    DecoyOfferService& service = player.Get<DecoyOfferService>();
    const DecoyOfferRewardProvider& rewards = player.Get<DecoyOfferRewardProvider>();
};

TEST_F(DecoyOfferTest, TheOfferIsShownDuringTheWholeEventAndAtMostTwice) {
    EXPECT_EQ(VisitAt(Saturday - 1s), NotActive);
    data.userProgress.currentLevel = 23;
    EXPECT_EQ(VisitAt(Saturday), NotActive) << "the player has not won level 24 yet";
    data.userProgress.currentLevel = 24;
    EXPECT_EQ(VisitAt(Saturday), NewShow);
    // A running offer continues even if the player buys something else meanwhile.
    data.shopData.purchasedMade = true;
    EXPECT_EQ(VisitAt(Saturday + 36h - 1s), Continued);
    EXPECT_EQ(VisitAt(Saturday + 36h), NotActive);
    EXPECT_EQ(VisitAt(Saturday + Week), NotActive) << "the offer is only for players who have never paid";
    config.notPaid = false;
    EXPECT_EQ(VisitAt(Saturday + Week), NewShow);
    EXPECT_EQ(VisitAt(Saturday + Week + 1h), Continued);
    EXPECT_EQ(VisitAt(Saturday + 2 * Week), NotActive) << "the offer is shown at most twice";
    EXPECT_EQ(data.decoyOfferData.showTimesCount, 2);
}

TEST_F(DecoyOfferTest, AnEventWithoutContentForThePlayerDoesNotStart) {
    for (auto& pack : config.events[0].offerTypes) {
        pack.contents[0].conditions = {{Services::Conditions::ConditionType::MinLevel, 500}};
    }
    EXPECT_EQ(VisitAt(Saturday), NotActive);
    config.events.clear();
    EXPECT_EQ(VisitAt(Saturday), NotActive);
    EXPECT_FALSE(service.IsAvailable());
}

TEST_F(DecoyOfferTest, AfterAPurchaseARepeatableOfferReturnsWithTheNextEvent) {
    VisitAt(Saturday);
    EXPECT_TRUE(IsButtonShown());
    EXPECT_EQ(Deliver("decoypack2"), 10000);
    EXPECT_FALSE(IsButtonShown());
    EXPECT_EQ(VisitAt(Saturday + 1h), NotActive);
    config.notPaid = false;
    config.repeatable = false;
    EXPECT_EQ(VisitAt(Saturday + Week), NotActive);
    // While the schedule is empty, a bought offer must stay marked as bought. If it were marked as expired instead, it
    // would return with the next event.
    const auto schedule = std::exchange(config.events[0].schedule, {});
    EXPECT_EQ(VisitAt(Saturday + Week), NotActive);
    config.events[0].schedule = schedule;
    EXPECT_EQ(VisitAt(Saturday + Week), NotActive);
    config.repeatable = true;
    EXPECT_EQ(VisitAt(Saturday + Week), NewShow);
}

TEST_F(DecoyOfferTest, APackGivesTheContentOfTheEventThatThePlayerSaw) {
    config.events.push_back(config.events[0]);
    config.events[0].eventId = "monday";
    config.events[0].schedule[0].start.weekday = "MON";
    config.events[0].offerTypes = {Pack("decoypack1", {{"coins", 5}, {"Gold", 3}, {"Hint", 0}, {"Joker", 2}}),
                                   Pack("decoypack9", {{"Coins", 7}}), Pack("empty", {{"Gold", 7}})};
    EXPECT_EQ(rewards.GetPackContent("decoypack1").size(), 1u) << "a reward type in lower case is not shown";
    VisitAt(Saturday);
    EXPECT_EQ(rewards.GetPackContent("decoypack1").at(0).amount, 4000);
    EXPECT_EQ(rewards.GetPackContent("decoypack1", "WEEKEND_SMALL").size(), 1u);
    EXPECT_TRUE(rewards.GetPackContent("decoypack1", "other").empty());
    EXPECT_FALSE(rewards.IsValidFor("starterpack"));

    EXPECT_EQ(Deliver("decoypack9"), 7);
    EXPECT_EQ(VisitAt(Saturday + 1h), Continued) << "the order was for another event";
    VisitAt(Saturday + 48h);
    EXPECT_EQ(Deliver("decoypack1"), 5) << "a reward type in lower case is given, although it is not shown";
    EXPECT_THROW(Deliver("empty"), std::runtime_error) << "after an exception, the store delivers the order again";
    EXPECT_EQ(Deliver("starterpack"), 0) << "another offer's product";
}

TEST_F(DecoyOfferTest, ThePopupOpensByItselfOnceAndClosesWithTheOffer) {
    player.clock.SetUtcNow(Saturday);
    const auto id = GameWindowsNames::DecoyOfferPopup;
    EXPECT_TRUE(service.TryShowPopupAsync(false).Take());
    const auto showing = service.TryShowDecoyOfferPopupAsync("main");
    player.Wait(0.6);
    ASSERT_TRUE(player.IsOpen(id));
    player.Press("Close");
    EXPECT_TRUE(showing.IsDone());
    EXPECT_FALSE(service.TryShowPopupAsync(false).Take());

    const auto again = player.Get<DecoyOfferWidget>().HandleTapAsync();
    player.Wait(0.6);
    ASSERT_TRUE(player.IsOpen(id));
    EXPECT_EQ(data.offerShowIterationData.entries.at(0).showTimes, 2);
    Deliver("decoypack3");
    EXPECT_FALSE(player.IsOpen(id));

    VisitAt(Saturday + Week + 36h - 3s);
    const auto last = service.TryShowDecoyOfferPopupAsync("widget");
    player.Wait(1);
    EXPECT_TRUE(player.IsOpen(id));
    player.Wait(4);
    EXPECT_FALSE(player.IsOpen(id));
}

TEST_F(DecoyOfferTest, ALateOrderOfAnotherEventLeavesThePacksOnSale) {
    config.events.push_back(config.events[0]);
    config.events[1].eventId = "other";
    config.events[1].offerTypes = {Pack("decoypack9", {{"Coins", 7}})};
    player.clock.SetUtcNow(Saturday);
    const auto showing = service.TryShowDecoyOfferPopupAsync("widget");
    player.Wait(0.6);
    EXPECT_EQ(Deliver("decoypack9"), 7);
    EXPECT_TRUE(player.IsOpen(GameWindowsNames::DecoyOfferPopup));
    EXPECT_TRUE(Column(0).Find("Buy")->Get<Engine::Button>()->interactable);
}

// If several packs are equally tall, the last one counts as the tallest.
TEST_F(DecoyOfferTest, OnlyTheTallestPackShowsItsTag) {
    auto& packs = config.events[0].offerTypes;
    packs = {Pack("decoypack1", {{"NoAds", 1}}), Pack("invalid", {}),
             Pack("decoypack2", {{"Coins", 1}, {"Hint", 2}, {"Hint", 3}}, {{2, 0}}),
             Pack("decoypack3", {{"InfiniteLives", 7200}, {"Coins", 4}, {"Coins", 6}}, {{1, 0}, {1, 40}}),
             Pack("decoypack4", {{"Coins", 1}, {"Hint", 2}, {"Undo", 1}})};
    player.clock.SetUtcNow(Saturday);
    const auto showing = service.TryShowDecoyOfferPopupAsync("widget");
    player.Wait(0.6);
    EXPECT_EQ(player.Find("Columns").Children().size(), 3u) << "the popup shows at most three packs";
    EXPECT_EQ(RowsOf(0), (std::vector<std::string>{""}));
    EXPECT_EQ(RowsOf(1), (std::vector<std::string>{"x5", "x1"})) << "the first reward is at the bottom";
    EXPECT_EQ(RowsOf(2), (std::vector<std::string>{"x10", "02h"}));
    EXPECT_FALSE(Column(1).Find("Card/Tag")->IsActive());
    EXPECT_TRUE(Column(2).Find("Card/Tag")->IsActive());
    EXPECT_EQ(Column(2).Find("Card/Tag/Text")->Get<Engine::Label>()->text, "-40%");
    EXPECT_EQ(Column(2).Find("Buy/Price")->Get<Engine::Label>()->text, "$5.99");

    // A column has room for five rows. The player still gets all rewards.
    std::vector<GameRewardEntry> many;
    for (int type = 1; type <= 7; ++type) many.push_back({static_cast<RewardType>(type), 1});
    EXPECT_EQ(GroupRewards(many).size(), 5u);
}

}
}
