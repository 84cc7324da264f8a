#include <gtest/gtest.h>

#include <set>

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLifecycleController.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsService.h"
#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceSystem.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"
#include "Game/Services/Content/Levels/LevelAvailabilityService.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Player/Lives/ILivesService.h"
#include "Game/Services/Player/Lives/LimitedLivesModule.h"
#include "Game/Shop/RewardedCoins.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace std::chrono;
using Platform::Notification;

// A player who visits the main screen in the week of the game's birthday. The phone's clock is three minutes slow.
struct BirthdayWeekVisitor {
    explicit BirthdayWeekVisitor(int32_t wonLevels) {
        phone.SavePlayerWithWonLevels(wonLevels,
                                      [](auto& save) { save.winStreakData.shouldShowWinStreakInfoPopup = false; });
        phone.Start();
        phone.WaitFor(Services::Windows::WindowsNames::MainWindow);
        Leave();
        SleepUntil(sys_days(2027y / 5 / 31));
        Return();
    }

    Engine::UtcTime Now() { return phone.Application().frame.Clock().UtcNow(); }
    void Leave() {
        phone.Application().windowEvent.Fire(Engine::Drawing::FocusEvent{false});
        phone.Application().windowEvent.Fire(Engine::Drawing::PauseEvent{true});
    }
    // No frame runs while the game is in the background.
    void SleepUntil(Engine::UtcTime time) { phone.SkipTime(duration<double>(time - Now()).count()); }
    void Return() {
        phone.Application().windowEvent.Fire(Engine::Drawing::PauseEvent{false});
        phone.Application().windowEvent.Fire(Engine::Drawing::FocusEvent{true});
        for (auto* listener : phone.Services().All<MainScreen::IMainScreenEntryListener>()) listener->OnMainScreenEntered();
        phone.Get<Services::Widgets::MainWidgetsOrchestrator>().RefreshAll();
        phone.Wait(0.2);
    }
    void Play() {
        Save().shopData.lastTimeCoinsForReward = Engine::ToLocal(Now());
        if (phone.Get<Services::Levels::LevelAvailabilityService>().IsMaxLevelReached()) return;
        phone.Get<Services::Lives::ILivesService>().TrySpendLife();
        phone.Get<LiveOps::WinStreak::WinStreakService>().Collect();
    }
    Services::Saves::UserData& Save() { return phone.Get<Services::Saves::UserDataService>().Data(); }

    // In the order in which they will appear.
    std::vector<Notification> Scheduled() {
        std::vector<Notification> all;
        for (const auto& [id, notification] : phone.Get<Platform::NotificationCenterStandIn>().scheduled)
            all.push_back(notification);
        std::ranges::stable_sort(all, {}, &Notification::fireTime);
        return all;
    }

    template <class Event>
    bool IsOn() {
        const auto& event = phone.Get<Event>();
        const auto period = event.ComingPeriod();
        return event.IsEnabled() && period && period->Contains(*event.Now());
    }
    // Whether the text of the notification is true now.
    bool IsTrue(const Notification& notification) {
        using namespace LiveOps;
        const std::string& type = notification.group;
        if (type == "LivesFull") {
            phone.Get<Services::Lives::LimitedLivesModule>().SyncState();
            return phone.Get<Services::Lives::ILivesService>().AreLivesFull();
        }
        if (type == "StoreReward") return !phone.Get<Shop::RewardedCoins>().IsRecharging();
        if (type == "DailyRewardReady") return phone.Get<DailyRewards::DailyRewardsService>().IsOpen();
        if (type == "DiggingStart") return IsOn<Digging::DiggingService>();
        if (type == "DiggingRemind") {
            return IsOn<Digging::DiggingService>() && !phone.Get<Digging::DiggingService>().IsCompleted();
        }
        if (type == "PuzzleEventStart") return IsOn<PuzzleEvent::PuzzleEventSystem>();
        if (type == "PuzzleEventRemind") {
            return IsOn<PuzzleEvent::PuzzleEventSystem>() && !phone.Get<PuzzleEvent::PuzzleEventSystem>().IsEventCompleted();
        }
        if (type.starts_with("WeekendRace")) return IsOn<WeekendRace::WeekendRaceSystem>();
        if (type == "WinStreakStart") return IsOn<WinStreak::WinStreakService>();
        if (type == "WinStreakEnd") return phone.Get<WinStreak::WinStreakService>().IsRunning();
        if (type == "EndlessTreasureMidEvent") return phone.Get<EndlessTreasure::EndlessTreasureService>().IsRunning();
        if (type == "BirthdayOfferMidWindow") {
            return phone.Get<BirthdayOffer::BirthdayOfferLifecycleController>().GetOfferForSale().has_value();
        }
        return type == "Reengagement";
    }

    // Plays for eight days, with this time between two visits. Checks each notification when it arrives, and returns the
    // types of all.
    std::set<std::string> GetNotificationsOfAWeek(hours pause) {
        std::set<std::string> types;
        for (hours time{}; time < days(8); time += pause) {
            Play();
            Leave();
            const Engine::UtcTime next = Now() + pause;
            std::map<std::string, Engine::UtcTime> last;
            for (const Notification& notification : Scheduled()) {
                if (notification.fireTime >= next) break;
                const auto local = floor<minutes>(Engine::ToLocal(notification.fireTime));
                const auto today = floor<days>(local);
                SCOPED_TRACE(notification.group + " on day " + std::to_string((today - local_days(2027y / 5 / 31)).count()) +
                             ", minute " + std::to_string((local - today).count()));
                SleepUntil(notification.fireTime);
                EXPECT_TRUE(IsTrue(notification));
                EXPECT_TRUE(local - today >= hours(9) && local - today < hours(21));
                const auto former = last.find(notification.group);
                EXPECT_TRUE(former == last.end() || notification.fireTime - former->second > hours(12)) << "came twice";
                last[notification.group] = notification.fireTime;
                types.insert(notification.group);
            }
            SleepUntil(next);
            Return();
        }
        for (const auto& error : phone.errors) ADD_FAILURE() << error;
        return types;
    }

    Phone phone{[](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container, [](auto& time) { time.shift = minutes(3); });
    }};
};

TEST(NotificationsWeekTest, EachTypeArrivesAtDaytimeAndWhileItIsTrue) {
    std::set<std::string> configured;
    for (const auto& push : Services::Configuration::ReadShippedConfiguration().notificationsConfig.pushes)
        configured.insert(push.type);
    std::set<std::string> arrived = BirthdayWeekVisitor(60).GetNotificationsOfAWeek(hours(5));
    arrived.merge(BirthdayWeekVisitor(60).GetNotificationsOfAWeek(hours(43)));
    EXPECT_EQ(arrived, configured);
}

TEST(NotificationsWeekTest, PlayersWhoHaveWonAllLevelsAreOnlyToldAboutGiftsAndOffers) {
    const std::set<std::string> expected{"BirthdayOfferMidWindow", "DailyRewardReady", "DiggingStart",
                                         "EndlessTreasureMidEvent", "StoreReward"};
    EXPECT_EQ(BirthdayWeekVisitor(10'000).GetNotificationsOfAWeek(hours(13)), expected);
}

}
}
