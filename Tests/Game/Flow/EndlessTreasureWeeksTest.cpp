#include <gtest/gtest.h>

#include <random>
#include <set>

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Services/Trade/Purchases/Contents/IPurchaseRewardProcessor.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"
#include "Tests/Game/Flow/Balance.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace std::chrono;
using namespace Services::Purchases;
using LiveOps::EndlessTreasure::EndlessTreasureService;
using LiveOps::EndlessTreasure::EndlessTreasureStepKind;

struct GoodVideos : Services::Ads::IAdsFlowService {
    Services::Ads::AdsShowPayload GetAdsShowPayload(const std::string&) const override { return {}; }
    Engine::Task<> RequestInterstitialShowAsync(std::string) override { co_return; }
    Engine::Task<> RequestRewardedShowAsync(std::string, std::function<void()> onSuccess) override {
        onSuccess();
        co_return;
    }
};

struct Ledger {
    Balance balance;
    std::map<std::string, int32_t> steps;                  // number of claimed steps in each run of the event
    int32_t milestones = 0;                                // number of rewards claimed for full bars
    std::optional<std::pair<std::string, Balance>> order;  // paid for, but not delivered yet
};

struct Island {
    Island() {
        phone.SavePlayerWithWonLevels(30);
        ComeHome();
    }
    ~Island() { unsetenv("TZ"), tzset(); }

    void ComeHome() {
        phone.Start();
        phone.WaitUntil([&] { return phone.IsOpen(Services::Windows::WindowsNames::MainWindow); });
        phone.Wait(1);
    }
    void Pass(Engine::Ticks time) {
        shift += time;
        phone.Get<Services::Time::TestServerTime>().shift = shift;
        Treasure().OnMainScreenEntered();
    }
    Services::Saves::UserData& Save() { return phone.Get<Services::Saves::UserDataService>().Data(); }
    EndlessTreasureService& Treasure() { return phone.Get<EndlessTreasureService>(); }

    Engine::Ticks shift{};
    Phone phone{[this](Engine::Container& container) {
        container.Single<GoodVideos>([](Engine::Container&) { return std::make_unique<GoodVideos>(); })
            .As<Services::Ads::IAdsFlowService>();
        Services::Time::InstallTestServerTime(container,
                                              [this](Services::Time::TestServerTime& time) { time.shift = shift; });
    }};
};

// Simulates weeks of a player who changes time zones, whose game is killed at random moments, and whose orders arrive
// late.
TEST(EndlessTreasureWeeksTest, EachStepGivesItsRewardsExactlyOnce) {
    Island player;
    std::mt19937 random(5);
    Ledger ledger{.balance = CountAll(player.phone)};
    std::set<std::string> over;
    int32_t completed = 0, late = 0;
    // The loop runs at least 250 times. It continues, up to 2500 times, until the player has completed two runs of the
    // event and an order has arrived late.
    for (int step = 0; step < (completed > 1 && late > 0 ? 250 : 2500) && !testing::Test::HasFailure(); ++step) {
        SCOPED_TRACE("step " + std::to_string(step));
        const bool isKilled = random() % 8 == 0;
        const Ledger before = ledger;
        const auto stateBefore = player.Treasure().GetPopupState();
        if (isKilled) {
            player.phone.Wait(2);
            player.phone.TakeSnapshot();
        }
        if (random() % 12 == 0) {
            constexpr const char* Zones[] = {"UTC", "Asia/Tokyo", "America/Los_Angeles", "Asia/Kolkata"};
            setenv("TZ", Zones[random() % std::size(Zones)], 1);
            tzset();
        }
        // Calls `take`, which claims the reward of a full bar or opens the main screen. Both must give the reward if it
        // is still unclaimed in `state`, the state before the call.
        const auto takeMilestone = [&](const auto& state, auto take) {
            take();
            if (!state.hasPendingResourceReward) return;
            EXPECT_NE(player.Treasure().GetPopupState().currentResourceRewardIndex, state.currentResourceRewardIndex);
            Add(ledger.balance, state.currentResourceRewards);
            ++ledger.milestones;
        };
        takeMilestone(stateBefore, [&] { player.Pass(hours(random() % (player.Treasure().IsRunning() ? 7 : 40))); });

        const std::string run = player.Treasure().RunId("treasure");
        if (player.Treasure().IsRunning()) {
            EXPECT_FALSE(over.contains(run)) << run << " has started twice";
            const auto state = player.Treasure().GetPopupState();
            ASSERT_EQ(state.currentStepIndex, ledger.steps[run]);
            const auto& next = state.allSteps.at(static_cast<size_t>(state.currentStepIndex));
            if (next.kind != EndlessTreasureStepKind::Paid) {
                auto claiming = player.Treasure().TryClaimCurrentStepAsync("test");
                ASSERT_TRUE(claiming.IsDone());
                EXPECT_TRUE(claiming.Take());
                Add(ledger.balance, next.rewards);
                ++ledger.steps[run];
            } else if (!ledger.order) {
                for (auto* processor : player.phone.Services().All<IPurchaseRewardProcessor>()) {
                    processor->OnPurchaseStarted(GetFullProductId(next.productId));
                }
                ledger.order.emplace(next.productId, Balance());
                Add(ledger.order->second, next.rewards);
            }
            if (random() % 2) {
                takeMilestone(player.Treasure().GetPopupState(),
                              [&] { player.Treasure().TryClaimCurrentMilestoneReward("test"); });
            }
        } else {
            over.insert(run);
        }
        if (ledger.order && random() % 3 == 0) {
            const auto state = player.Treasure().GetPopupState();
            const bool isNext = player.Treasure().IsRunning() && !state.isCompleted &&
                                state.VisibleSteps()[0].productId == ledger.order->first;
            player.phone.Get<CompositePurchaseRewardProcessor>().GiveReward(GetFullProductId(ledger.order->first), "test",
                                                                            false);
            for (const auto& [type, amount] : ledger.order->second) ledger.balance[type] += amount;
            ledger.order.reset();
            if (isNext) ++ledger.steps[run];
            late += !isNext;
        }
        completed += ledger.steps[run] == 12 && before.steps.contains(run) && before.steps.at(run) < 12;
        if (isKilled) {
            ledger = before;
            player.phone.KillAndRestoreSnapshot();
            takeMilestone(stateBefore, [&] { player.ComeHome(); });
        }
        EXPECT_EQ(CountAll(player.phone), ledger.balance);
    }
    EXPECT_GT(over.size(), 3);
    EXPECT_GT(ledger.milestones, 4);
    EXPECT_GT(completed, 1);
    EXPECT_GT(late, 0);
    for (const auto& error : player.phone.errors) ADD_FAILURE() << error;
}

}
}
