#include <gtest/gtest.h>

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLocalNotifications.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferPacks.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferRewardProcessor.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Revive/ReviveInstaller.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::BirthdayOffer {
namespace {

using enum OfferActivationResult;
using namespace std::chrono;
using Services::Rewards::RewardType;

constexpr UtcTime At(int month, int day, int hour = 0, int minute = 0) {
    return sys_days(year(2026) / month / day) + hours(hour) + minutes(minute);
}

BirthdayOfferEditionEntryConfig Edition(std::string id, std::string from, std::string to, int32_t coins = 100) {
    return {.id = std::move(id),
            .schedule = {{{from, "9:00"}, {to, "9:00"}}},
            .duration = 3600,
            .offerTypes = {{"bd_offer", {{.contentId = "cake", .rewards = {{"Coins", coins}, {"hint", 2}}}}}}};
}

struct BirthdayOfferTest : testing::Test {
    TestPlayer player;
    Configuration::BirthdayOfferConfig& config = player.Get<Configuration::BirthdayOfferConfig>();
    Saves::UserData& data = player.Get<Saves::UserDataService>().Data();
    BirthdayOfferLifecycleController& offer = player.Get<BirthdayOfferLifecycleController>();
    BirthdayOfferRewardProvider& rewards = player.Get<BirthdayOfferRewardProvider>();
    BirthdayOfferRewardProcessor& processor = player.Get<BirthdayOfferRewardProcessor>();

    BirthdayOfferTest() {
        config = {.minLevel = 5, .repeatable = true, .totalShows = 2, .cooldownAfterShowing = 600};
        config.editions = {Edition("spring", "2026-05-10", "2026-05-12"),
                           Edition("summer", "2026-05-11", "2026-06-20", 300)};
    }
    OfferActivationResult VisitAt(UtcTime time) {
        player.clock.SetUtcNow(time);
        return offer.TryActivate();
    }
    std::string Running() const {
        const auto show = offer.HasActiveOffer();
        return show ? show->editionId : "";
    }
};

TEST_F(BirthdayOfferTest, AnOfferStartsOnlyWithinItsScheduleButMayEndAfterIt) {
    EXPECT_EQ(VisitAt(At(5, 10, 8, 59)), NotActive);
    EXPECT_EQ(VisitAt(At(5, 12, 8, 59)), NewShow);
    EXPECT_EQ(Running(), "spring") << "the first of two open editions";
    EXPECT_EQ(VisitAt(At(5, 12, 9, 58)), Continued);
    EXPECT_EQ(VisitAt(At(5, 12, 9, 59)), NewShow);
    EXPECT_EQ(Running(), "summer");
    data.userProgress.currentLevel = 4;
    EXPECT_FALSE(offer.IsAvailable()) << "the player has not won level 5 yet";
}

TEST_F(BirthdayOfferTest, TheOfferIsShownAgainAfterItsCooldownUpToALimit) {
    EXPECT_EQ(VisitAt(At(5, 10, 10)), NewShow);
    data.birthdayOfferData.editions[0].popupShown = true;
    EXPECT_EQ(VisitAt(At(5, 10, 11, 9)), NotActive);
    EXPECT_EQ(data.birthdayOfferData.editions[0].finishReasonType, 2) << "expired";
    config.repeatable = false;
    EXPECT_EQ(VisitAt(At(5, 10, 11, 10)), NotActive);
    config.repeatable = true;
    EXPECT_EQ(VisitAt(At(5, 10, 11, 10)), NewShow);
    EXPECT_FALSE(data.birthdayOfferData.editions[0].popupShown);
    EXPECT_EQ(VisitAt(At(5, 10, 18)), NotActive) << "the offer is shown at most twice";
}

TEST_F(BirthdayOfferTest, AnInvalidDateOrTimeDoesNotStartTheOffer) {
    const std::tuple<const char*, const char*, bool> cases[] = {{"2026-05-10", "9:00", true},
                                                                {"2026-05-10", "09:00", true},
                                                                {"2026-05-10", "9:0", false},
                                                                {"2026-05-10", "24:00", false},
                                                                {"2026-5-10", "9:00", false},
                                                                {"2026-02-30", "9:00", false},
                                                                {"", "", false}};
    for (const auto& [date, time, isReadable] : cases) {
        config.editions = {Edition("only", "2026-05-10", "2026-05-12")};
        config.editions[0].schedule[0].start = {date, time};
        data.birthdayOfferData = {};
        EXPECT_EQ(VisitAt(At(5, 11)), isReadable ? NewShow : NotActive) << date << " " << time;
    }
}

// Both editions sell the same product, so an order does not tell which edition was bought.
TEST_F(BirthdayOfferTest, ALateOrderBelongsToTheEditionThatWasShownLast) {
    VisitAt(At(5, 10, 10));
    VisitAt(At(5, 12, 10));
    EXPECT_EQ(Running(), "summer");
    player.clock.SetUtcNow(At(5, 13));
    processor.GiveReward("com.velmoragames.quillbrook.bd_offer", "main", false);
    player.Wait(1);
    EXPECT_EQ(data.userProgress.coinsCount, 2450 + 300);
    EXPECT_EQ(VisitAt(At(5, 14)), NotActive);
    EXPECT_EQ(data.birthdayOfferData.editions[0].finishReasonType, 2);
    EXPECT_EQ(data.birthdayOfferData.editions[1].finishReasonType, 1) << "bought, not expired";
    offer.FinishOffer("summer", OfferFinishReason::Expired);
    EXPECT_EQ(data.birthdayOfferData.editions[1].finishReasonType, 1);

    config.editions[1].offerTypes[0].contents.clear();
    EXPECT_THROW(processor.GiveReward("bd_offer", "main", false), std::runtime_error)
        << "after an exception, the store delivers the order again";
    EXPECT_NO_THROW(processor.GiveReward("piggybank", "main", false)) << "another offer's product";
}

TEST_F(BirthdayOfferTest, AnOrderGivesTheRewardsOfTheRunningEdition) {
    config.editions = {Edition("short", "2026-05-11", "2026-05-12"), Edition("long", "2026-05-10", "2026-06-20", 300)};
    const auto buy = [&] {
        const int32_t before = data.userProgress.coinsCount;
        processor.GiveReward("bd_offer", "main", false);
        return data.userProgress.coinsCount - before;
    };
    VisitAt(At(5, 10, 10));
    VisitAt(At(5, 11, 10));
    EXPECT_EQ(Running(), "short");
    EXPECT_EQ(buy(), 100);
    EXPECT_EQ(VisitAt(At(5, 11, 12)), NewShow);
    EXPECT_EQ(Running(), "long");
    EXPECT_EQ(buy(), 300);
    EXPECT_EQ(VisitAt(At(5, 11, 12)), NotActive);
}

TEST_F(BirthdayOfferTest, ContentForOtherPlayersAndInvalidRewardsAreLeftOut) {
    VisitAt(At(5, 10, 10));
    auto& types = config.editions[0].offerTypes;
    types = {{"unfit",
              {{.contentId = "late", .priority = 9, .conditions = {{Services::Conditions::ConditionType::MinLevel, 500}}}}},
             {"bd_offer",
              {{.contentId = "First", .priority = 1, .rewards = {{"coins", 5}, {"Gold", 7}, {"Joker", 0}, {"Joker", 3}}},
               {.contentId = "second", .priority = 1, .rewards = {{"Undo", 1}}}}}};
    ASSERT_TRUE(rewards.GetActiveOfferType());
    EXPECT_EQ(rewards.GetActiveOfferType()->productId, "bd_offer");
    const auto content = rewards.GetPackContent("bd_offer");
    ASSERT_EQ(content.size(), 2u);
    EXPECT_EQ(content[0].type, RewardType::Coins);
    EXPECT_EQ(content[1].amount, 3);
    EXPECT_EQ(rewards.GetPackContent("bd_offer", "SECOND").at(0).type, RewardType::Undo);
    EXPECT_TRUE(rewards.GetPackContent("bd_offer", "third").empty());
    EXPECT_TRUE(rewards.GetPackContent("starterpack").empty());
}

TEST_F(BirthdayOfferTest, AReminderIsPlannedHalfwayUnlessTheOfferEndsOvernight) {
    auto& reminders = player.Get<BirthdayOfferLocalNotifications>();
    auto& allowed = player.Get<Configuration::LocalNotificationsConfig>().timeIntervals;
    player.Get<Services::LiveOps::LiveOpsService>()
        .BootAsync({{{.id = "bd_offer", .enable = true}}}, {&player.Get<BirthdayOfferServiceGate>()})
        .Take();
    allowed = {0, 24};
    VisitAt(At(5, 10, 10));
    player.clock.SetUtcNow(At(5, 10, 10, 10));
    auto plans = reminders.BuildPlans();
    ASSERT_EQ(plans.size(), 1u);
    EXPECT_EQ(plans[0].intervalSeconds, 20 * 60);
    const auto delivery = floor<hours>(Engine::ToLocal(At(5, 10, 10, 30)).time_since_epoch()).count() % 24;
    allowed = {static_cast<int32_t>(delivery) + 1, static_cast<int32_t>(delivery) + 2};
    EXPECT_TRUE(reminders.BuildPlans().empty()) << "the offer ends before reminders are allowed again";
    config.editions[0].duration = 3 * 3600;
    EXPECT_EQ(reminders.BuildPlans().size(), 1u);
    offer.FinishOffer("spring", OfferFinishReason::Purchased);
    EXPECT_TRUE(reminders.BuildPlans().empty());
}

TEST_F(BirthdayOfferTest, ThePopupDoesNotOpenIfTheOfferEndsWhileItLoads) {
    auto& popup = player.Get<BirthdayOfferPopupController>();
    const auto id = Services::Windows::GameWindowsNames::BirthdayOfferPopup;
    for (const bool hasEnded : {true, false}) {
        auto showing = popup.ShowAsync("main", "spring", {});
        if (hasEnded) popup.TryClosePopupWithCompletion();
        player.Wait(1);
        EXPECT_EQ(player.IsOpen(id), !hasEnded);
        popup.TryClosePopupWithCompletion();
        player.Wait(1);
        EXPECT_FALSE(player.IsOpen(id));
        EXPECT_TRUE(showing.IsDone());
    }
}

}
}
