#include "Game/Services/Connections/Device/DeviceInstaller.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"
#include "Game/Services/Connections/Notifications/NotificationsInstaller.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Game/Services/Foundation/Storage/StorageInstaller.h"
#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Foundation/Time/TimeInstaller.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"
#include "Modules/BackendAccess.h"
#include "Modules/DeviceAccess.h"
#include "Platform/StandIns.h"
#include "Tests/Game/Services/Content/Localization/EnglishTexts.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services {
namespace {

using namespace std::chrono_literals;
using Engine::Drawing::FocusEvent;

struct Lives : Notifications::INotificationsDataProvider {
    static constexpr int32_t RestoreSeconds = 1800;

    int32_t NotificationOrder() const override { return 4; }
    std::vector<Notifications::NotificationPlan> BuildPlans() override {
        return {{"LivesFull", (5 - count) * RestoreSeconds, "LivesFull_channel", true}};
    }
    void Restore(Time::TimerHandler& timers, std::function<void()> onRestored) {
        next = timers.AddTimer({.timeRange = RestoreSeconds, .endCallback = [this, &timers, onRestored] {
                                    ++count;
                                    onRestored();
                                    if (count < 5) Restore(timers, onRestored);
                                }});
    }

    int count = 5;
    Time::Timer next;
};

struct NewSave : Storage::IDataLoader<Saves::UserData> {
    Engine::Task<Saves::UserData> LoadAsync() override { co_return Saves::UserData(); }
};

struct DayTest : Velmora::FrameworkTest {
    Velmora::Logging::LogManager logs{folder.Path(), Velmora::Logging::InTerminal::No};
    Velmora::Logging::LoggingSettings logging;
    Velmora::Logging::ModuleLoggers loggers{logs, logging};
    Configuration::GameplayRemoteConfigs configs = Configuration::ReadShippedConfiguration();
    Localization::EnglishTexts texts{frame};
    Time::TestServerTime serverTime{frame};
    NewSave newSave;
    Lives lives;
    std::string diary;

    DayTest() {
        clock.SetUtcNow(Engine::ToUtc(std::chrono::local_days(2026y / 1 / 5) + 10h));
        configs.shopConfig.shopBlocks.coinPacks = {{.id = "rewardedcoinpack", .rechargeSeconds = 4 * 3600}};
        configs.notificationsConfig.pushes = {{.type = "LivesFull", .id = {"LivesFull1"}},
                                              {.type = "StoreReward", .id = {"StoreReward1"}}};
        container.Instance(logs);
        container.Instance(loggers);
        container.Instance(configs);
        Configuration::RegisterSections(container);
        container.Instance(texts).As<Localization::ILocalizationManager>();
        container.Instance(lives).As<Notifications::INotificationsDataProvider>();
        Storage::InstallStorage(container, folder.Path());
        container.Single<Storage::DataServiceBase<Saves::UserData>>([this](Engine::Container& c) {
            return std::make_unique<Storage::DataServiceBase<Saves::UserData>>(
                Storage::RecordSaver::Settings{.storageKey = "save"}, c.Get<Storage::IStorageService>(), newSave, frame);
        });
        Platform::InstallStandIns(container, folder.Path());
        Velmora::InstallBackendAccess(container,
                                      {.environments = {{Velmora::Http::Environment::Production, "http://nowhere", ""}}});
        Velmora::InstallDeviceAccess(container);
        Time::InstallTime(container);
        container.Instance(serverTime).As<Time::IServerTimeProvider>();
        Device::InstallDevice(container);
        Notifications::InstallNotifications(container);
    }

    void Note(const std::string& what) {
        const auto minute = std::chrono::floor<std::chrono::minutes>(Engine::ToLocal(clock.UtcNow()));
        const std::chrono::hh_mm_ss time(minute - std::chrono::floor<std::chrono::days>(minute));
        char line[64];
        std::snprintf(line, sizeof line, "%02d:%02d ", static_cast<int>(time.hours().count()),
                      static_cast<int>(time.minutes().count()));
        diary += line + what + "\n";
    }

    void Pass(std::chrono::minutes minutes) {
        const auto& displayed = container.Get<Platform::NotificationCenterStandIn>().displayed;
        const Engine::UtcTime end = clock.UtcNow() + minutes;
        while (clock.UtcNow() < end) {
            const size_t before = displayed.size();
            clock.Advance(0.5);
            frame.Run(0.5);
            for (size_t i = before; i < displayed.size(); ++i) Note(displayed[i].group);
        }
    }
};

TEST_F(DayTest, AnIdlePlayerSeesTheHintButtonBounceAndAnAbsentPlayerGetsLivesAndNotifications) {
    const auto boot = container.Get<Velmora::Boot::BootstrapService>().InitializeAsync({});
    Pass(1min);
    ASSERT_TRUE(boot.IsDone());

    // The player does nothing for a minute in a level. After 15 seconds, the hint button begins to bounce, once every
    // 2.5 seconds.
    auto& inactivity = container.Get<Time::InactivityService>();
    int bounces = 0;
    const auto bounce = inactivity.BounceRequested.Subscribe([&] { ++bounces; });
    inactivity.Start();
    Pass(1min);
    inactivity.NotifyUserActivity();
    inactivity.Stop();
    Pass(8min);
    EXPECT_EQ(bounces, 19);

    auto& timers = container.Get<Time::TimerHandler>();
    lives.count = 2;
    lives.Restore(timers, [this] { Note(std::to_string(lives.count) + " lives"); });
    auto& shop = container.Get<Storage::DataServiceBase<Saves::UserData>>().Data().shopData;
    shop.lastTimeCoinsForReward = Engine::ToLocal(clock.UtcNow());
    const auto schedule = container.Get<Notifications::LocalNotifications>().ScheduleNotificationsAsync();

    windowEvent.Fire(FocusEvent{false});
    Pass(26h - 10min);
    // When the player returns, all periodic callbacks are called immediately.
    const auto clockOnScreen =
        timers.AddTimer({.period = 3600, .periodicCallback = [this](double) { Note("the clock is refreshed"); }});
    windowEvent.Fire(FocusEvent{true});
    Pass(1min);
    lives.next.reset();

    EXPECT_EQ("\n" + diary, R"(
10:40 3 lives
11:10 4 lives
11:40 5 lives
11:40 LivesFull
14:10 StoreReward
12:00 the clock is refreshed
)");
    EXPECT_EQ(errors, std::vector<std::string>());
}

}
}
