#include "Modules/Notifications/NotificationProvider.h"

#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::Notifications {
namespace {

using Platform::NotificationPermission;

struct NotificationProviderTest : FrameworkTest {
    Platform::NotificationCenterStandIn device{frame};
    NotificationProvider provider{device, {"small", "large"}, frame, logger};

    Platform::Notification Later(int32_t id, double seconds, std::string channelId = "race") {
        return {
            .id = id,
            .title = std::to_string(seconds),
            .channelId = std::move(channelId),
            .fireTime = clock.UtcNow() + std::chrono::duration_cast<Engine::Ticks>(std::chrono::duration<double>(seconds))};
    }
};

TEST_F(NotificationProviderTest, NothingIsSentWithoutThePlayersPermission) {
    device.answerSeconds = 3;
    const auto initialize = provider.Initialize();
    Run(1);
    provider.SendNotification(Later(1, 60));
    EXPECT_TRUE(device.scheduled.empty());
    Run(3);
    EXPECT_TRUE(initialize.IsDone());
    provider.SendNotification(Later(1, 60));
    EXPECT_EQ(device.scheduled.size(), 1u);

    NotificationProvider refused(device, {}, frame, logger);
    device.answer = NotificationPermission::DeniedDontAskAgain;
    const auto again = refused.Initialize();
    Run(4);
    EXPECT_FALSE(refused.IsNotificationPermissionGranted());
}

TEST_F(NotificationProviderTest, NotificationsAppearOnTimeUnlessReplacedOrCleared) {
    const auto initialize = provider.Initialize();
    Run(1);
    provider.SendNotification(Later(1, 60));
    provider.SendNotification(Later(1, 10));
    provider.SendNotification(Later(2, 20, "offer"));
    provider.SendNotification(Later(3, 30, ""));
    EXPECT_EQ(device.channels.size(), 2u);
    EXPECT_EQ(device.channels.at("race").groupId, "race_group");
    provider.ClearChannel("offer");
    Run(100);
    ASSERT_EQ(device.displayed.size(), 2u);
    EXPECT_EQ(device.displayed[0].title, std::to_string(10.0));
    EXPECT_EQ(device.displayed[0].smallIcon, "small");
    EXPECT_EQ(device.displayed[1].channelId, "Default");
    provider.SendNotification(Later(4, 60));
    provider.ClearDeliveredNotifications();
    EXPECT_TRUE(device.displayed.empty());
    EXPECT_FALSE(device.scheduled.empty());
    provider.ClearAllNotifications();
    EXPECT_TRUE(device.scheduled.empty());
}

TEST_F(NotificationProviderTest, TheAnalyticsDataContainsTheNotificationThatOpenedTheGame) {
    EXPECT_EQ(provider.AnalyticsData().pushNumber, "0");
    device.openedBy = {.id = 7, .group = "LivesFull"};
    const auto initialize = provider.Initialize();
    EXPECT_TRUE(provider.AnalyticsData().isPushLogin);
    EXPECT_EQ(provider.AnalyticsData().pushType, "LivesFull");
    EXPECT_EQ(provider.AnalyticsData().pushNumber, "7");
}

}
}
