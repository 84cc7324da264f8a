#include "Game/Services/Connections/Notifications/LocalNotifications.h"

#include "Engine/Files/Files.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Tests/Game/Services/Content/Localization/EnglishTexts.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::Notifications {
namespace {

using namespace std::chrono_literals;

struct Feature : INotificationsDataProvider {
    int32_t NotificationOrder() const override { return order; }
    std::vector<NotificationPlan> BuildPlans() override { return plans; }
    int32_t order = 1;
    std::vector<NotificationPlan> plans;
};

constexpr int32_t Hour = 3600;

// Each test begins on a Monday at 10:00.
struct LocalNotificationsTest : Velmora::FrameworkTest {
    Configuration::LocalNotificationsConfig config{.localEnable = true, .timeIntervals = {9, 21}};
    Configuration::ShopConfig shopConfig;
    Saves::ShopData shopData;
    Feature race;
    Feature lives;
    Localization::EnglishTexts texts{frame};
    NotificationRequests requests;
    bool hasWonAllLevels = false;
    Platform::NotificationCenterStandIn device{frame};
    Velmora::Notifications::NotificationProvider provider{device, {}, frame, logger};
    std::unique_ptr<LocalNotifications> notifications;

    LocalNotificationsTest() {
        lives.order = 4;
        clock.SetUtcNow(Engine::ToUtc(std::chrono::local_days(2026y / 1 / 5) + 10h));
        LocalNotificationsContentConfig content;
        for (const char* type : {"Race", "Lives", "StoreReward", "Reengagement"}) {
            config.pushes.push_back({.type = type, .id = {type}});
            content.contents.push_back({type, EmojiType::Joker, type, EmojiType::Default, "Body"});
        }
        content.contents[0].invitesToLevels = true;
        notifications = std::make_unique<LocalNotifications>(
            LocalNotifications::Sources{config, shopConfig, shopData, {&race, &lives}, [this] { return hasWonAllLevels; }},
            content, texts, provider, requests, windowEvent, frame);
        const auto initialize = provider.Initialize();
        Run(0.1);
    }

    // The scheduled notifications, one per line: id, type and time, such as "0 Lives Mon 12:00".
    std::string Scheduled() {
        std::string all;
        for (const auto& [id, notification] : device.scheduled) {
            const auto minute = std::chrono::round<std::chrono::minutes>(Engine::ToLocal(notification.fireTime));
            const auto day = std::chrono::floor<std::chrono::days>(minute);
            const auto time = (minute - day).count();
            static constexpr const char* Days[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
            char line[64];
            std::snprintf(line, sizeof line, "%d %s %s %02d:%02d\n", id, notification.group.c_str(),
                          Days[std::chrono::weekday(day).c_encoding()], static_cast<int>(time / 60),
                          static_cast<int>(time % 60));
            all += line;
        }
        return all;
    }
    std::string Schedule() {
        const auto schedule = notifications->ScheduleNotificationsAsync();
        Run(0.1);
        EXPECT_TRUE(schedule.IsDone());
        return Scheduled();
    }
    void TearDown() override {
        notifications.reset();
        FrameworkTest::TearDown();
    }
};

TEST_F(LocalNotificationsTest, NotificationsAtNightAreDelayedOrDropped) {
    config.pushes[3].timeIntervals = {48 * Hour, 60 * Hour};
    // A notification that is due at night is delayed until 9 o'clock (`true`) or dropped (`false`). A notification that
    // is due now or in more than 72 hours is always dropped.
    race.plans = {{"Race", 12 * Hour, "race", false},
                  {"Race", 11 * Hour - 60, "race", false},
                  {"Race", 21 * Hour, "race", true},
                  {"Race", 0, "race", true},
                  {"Unknown", Hour, "race", true}};
    lives.plans = {
        {"Lives", 21 * Hour, "lives", true}, {"Lives", 72 * Hour, "lives", true}, {"Lives", 72 * Hour + 1, "lives", true}};
    EXPECT_EQ(Schedule(),
              "0 Race Mon 20:59\n"
              "1 Race Tue 09:00\n"
              "2 Lives Tue 09:00\n"
              "3 Reengagement Wed 10:00\n"
              "4 Lives Thu 10:00\n");
    EXPECT_EQ(device.scheduled.at(0).title, "🃏 Race");
    EXPECT_EQ(device.scheduled.at(0).text, "✨ Body");

    config.timeIntervals = {9, 9};
    EXPECT_EQ(Schedule(), "0 Race Tue 09:00\n1 Lives Tue 09:00\n2 Reengagement Thu 09:00\n3 Lives Fri 09:00\n");
    config.localEnable = false;
    EXPECT_EQ(Schedule(), "");
}

TEST_F(LocalNotificationsTest, AReminderComesWhenTheFreeCoinsAreReadyAgain) {
    shopConfig.shopBlocks.coinPacks = {{.id = "rewardedcoinpack", .rechargeSeconds = Hour}};
    EXPECT_EQ(Schedule(), "") << "the free coins have never been taken";
    shopData.lastTimeCoinsForReward = Engine::ToLocal(clock.UtcNow()) - 10min;
    EXPECT_EQ(Schedule(), "0 StoreReward Mon 10:50\n");
    shopData.lastTimeCoinsForReward = Engine::ToLocal(clock.UtcNow()) - 1h;
    EXPECT_EQ(Schedule(), "");
}

TEST_F(LocalNotificationsTest, AFeatureCanRescheduleAndClearItsNotifications) {
    lives.plans = {{"Lives", 2 * Hour, "lives", true}, {"Lives", 4 * Hour, "lives", true}};
    requests.NotificationRescheduleRequested.Fire();
    Run(1);
    EXPECT_EQ(Scheduled(), "") << "requests are ignored until ScheduleNotificationsAsync is called";
    EXPECT_EQ(Schedule(), "0 Lives Mon 12:00\n1 Lives Mon 14:00\n");

    // If two requests overlap, only the later one counts, and all older notifications are removed.
    texts.seconds = 1;
    requests.NotificationRescheduleRequested.Fire();
    lives.plans = {{"Lives", 3 * Hour, "lives", true}};
    requests.NotificationRescheduleRequested.Fire();
    Run(10);
    EXPECT_EQ(Scheduled(), "0 Lives Mon 13:00\n");
    requests.ClearChannelRequested.Fire("lives");
    EXPECT_EQ(Scheduled(), "");
}

TEST_F(LocalNotificationsTest, ThePlayerLeavesWithCurrentNotificationsAndKeepsThemUntilTheReturn) {
    race.plans = {{"Race", Hour, "race", true}};
    lives.plans = {{"Lives", 2 * Hour, "lives", true}};
    EXPECT_EQ(Schedule(), "0 Race Mon 11:00\n1 Lives Mon 12:00\n");
    race.plans.clear();
    // There is no frame after this event. The system may kill the game at once.
    windowEvent.Fire(Engine::Drawing::PauseEvent{true});
    EXPECT_EQ(Scheduled(), "0 Lives Mon 12:00\n");

    clock.Advance(2 * Hour);
    lives.plans.clear();
    requests.NotificationRescheduleRequested.Fire();  // the last life was restored in the background
    Run(1);
    ASSERT_EQ(device.displayed.size(), 1);
    EXPECT_EQ(device.displayed[0].group, "Lives");
    windowEvent.Fire(Engine::Drawing::FocusEvent{false});
    windowEvent.Fire(Engine::Drawing::PauseEvent{false});
    EXPECT_EQ(device.displayed.size(), 1);
    windowEvent.Fire(Engine::Drawing::FocusEvent{true});
    EXPECT_EQ(device.displayed.size(), 0);
}

TEST_F(LocalNotificationsTest, PlayersWithoutALevelToPlayAreNotInvitedToPlayOne) {
    race.plans = {{"Race", Hour, "race", true}, {"Lives", 2 * Hour, "lives", true}};
    hasWonAllLevels = true;
    EXPECT_EQ(Schedule(), "0 Lives Mon 12:00\n");
}

TEST(ShippedNotificationsTest, EachTypeOfNotificationHasATitleAndABody) {
    const auto config = Configuration::ReadShippedConfiguration().notificationsConfig;
    const auto content = ReadNotificationsContent();
    const auto texts = Localization::ReadShippedTexts("En");
    ASSERT_FALSE(config.pushes.empty());
    for (const auto& push : config.pushes) {
        EXPECT_FALSE(push.id.empty()) << push.type;
        for (const auto& id : push.id) {
            const auto* entry = content.Find(id);
            ASSERT_TRUE(entry) << id;
            EXPECT_TRUE(texts.contains(entry->titleKey) && texts.contains(entry->bodyKey)) << id;
        }
    }
}

}
}
