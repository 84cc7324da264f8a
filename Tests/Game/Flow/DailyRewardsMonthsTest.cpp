#include <gtest/gtest.h>

#include <random>

#include "Game/LiveOps/DailyRewards/DailyRewardsService.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Tests/Game/Flow/Balance.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace std::chrono;
using LiveOps::DailyRewards::DailyRewardsService;

struct Calendar {
    Calendar() {
        phone.SavePlayerWithWonLevels(30, [](Services::Saves::UserData& save) { save.dailyRewardsData = {}; });
        Start();
        first = CountAll(phone);
    }
    ~Calendar() { unsetenv("TZ"), tzset(); }

    void Start() {
        phone.Start();
        phone.WaitUntil([&] { return phone.IsOpen(Services::Windows::WindowsNames::MainWindow); });
        phone.Wait(1);
    }
    Services::Saves::UserData& Save() { return phone.Get<Services::Saves::UserDataService>().Data(); }
    DailyRewardsService& Days() { return phone.Get<DailyRewardsService>(); }

    Balance Expect(int32_t days, int32_t gifts) {
        const auto& config = phone.Get<Services::Configuration::DailyRewardsConfig>();
        Balance all = first;
        for (int32_t day = 0; day < days; ++day) {
            const auto& weeks = config.rewardsByWeek;
            Add(all, weeks[static_cast<size_t>(day / 7) % weeks.size()].rewardsByDay[static_cast<size_t>(day % 7)].rewards);
        }
        for (int32_t gift = 0; gift < gifts; ++gift) {
            Add(all, config.monthlyRewards[static_cast<size_t>(gift) % config.monthlyRewards.size()].rewards);
        }
        return all;
    }

    Engine::Ticks shift{};
    bool isTimeKnown = true;
    Balance first;
    Phone phone{[this](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container, [this](Services::Time::TestServerTime& time) {
            time.shift = shift;
            time.isSynced = time.isOnline = isTimeKnown;
        });
    }};
};

// Simulates months of a player who changes time zones and skips days, and whose game ends at random moments.
TEST(DailyRewardsMonthsTest, EachDayGivesItsRewardExactlyOnce) {
    Calendar player;
    std::mt19937 random(5);
    int32_t days = 0, gifts = 0;
    std::optional<LiveOps::DailyRewards::RewardDate> last;
    for (int step = 0; step < 150 && !testing::Test::HasFailure(); ++step) {
        SCOPED_TRACE("step " + std::to_string(step));
        player.shift += hours(random() % 40) - hours(random() % 8 == 0 ? 30 : 0);
        player.phone.Get<Services::Time::TestServerTime>().shift = player.shift;
        if (random() % 6 == 0) {
            constexpr const char* Zones[] = {"UTC", "Asia/Tokyo", "America/Los_Angeles", "Asia/Kolkata",
                                             "Pacific/Kiritimati"};
            setenv("TZ", Zones[random() % std::size(Zones)], 1);
            tzset();
        }
        // Decides how this step ends. 0: the game is killed, which undoes the step. 1: the game is closed. 2: the game
        // is closed, and the next start has no server time. 3 to 9: the game keeps running.
        const auto end = random() % 10;
        if (end == 0) {
            player.phone.Wait(2);
            player.phone.TakeSnapshot();
        }

        const auto today = player.phone.Get<LiveOps::DailyRewards::DailyRewardsTimeSource>().CurrentRewardDate();
        const int32_t daysBefore = days, giftsBefore = gifts;
        const auto lastBefore = last;
        if (player.Days().TryReceiveDayReward(days % 7)) {
            EXPECT_TRUE(!last || *last < *today) << "a day's reward was given twice";
            last = today;
            ++days;
        } else {
            EXPECT_TRUE(last && *last >= *today) << "a day's reward was not given";
        }
        EXPECT_FALSE(player.Days().TryReceiveDayReward(days % 7));
        if (random() % 3 > 0 && player.Days().HasUnclaimedGift()) {
            EXPECT_TRUE(player.Days().TryReceiveGift(gifts % 4));
            ++gifts;
        }
        if (end < 3) {
            if (end == 0) {
                player.phone.KillAndRestoreSnapshot();
                days = daysBefore, gifts = giftsBefore, last = lastBefore;
            } else {
                player.phone.Get<Services::Saves::UserDataService>().SavePlayerData();
                player.phone.Close();
            }
            player.isTimeKnown = end != 2;
            player.Start();
            if (!std::exchange(player.isTimeKnown, true)) {
                EXPECT_FALSE(player.Days().HasUnclaimedRewards()) << "nothing can be claimed while the date is unknown";
                player.phone.RunInBackground(
                    player.phone.Get<Services::Time::TestServerTime>().ForceUpdateServerTimeAsync({}));
                player.phone.Wait(0.1);
            }
        }
        // CanShowPopup also claims the gift.
        if (player.Days().HasUnclaimedGift() && random() % 2 == 0) {
            player.Days().CanShowPopup("main");
            ++gifts;
        }
        EXPECT_EQ(CountAll(player.phone), player.Expect(days, gifts));
        player.phone.Wait(1.1);  // the button checks the date every second
        EXPECT_EQ(player.phone.Get<Services::Widgets::WidgetStateWatcher>().TryGet("daily_rewards")->hasNotification,
                  player.Days().HasUnclaimedRewards());
    }
    EXPECT_GT(days, 40);
    EXPECT_GT(gifts, 3);
    for (const auto& error : player.phone.errors) ADD_FAILURE() << error;
}

}
}
