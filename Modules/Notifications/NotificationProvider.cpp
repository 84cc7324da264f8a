#include "Modules/Notifications/NotificationProvider.h"

namespace Velmora::Notifications {

using Platform::NotificationPermission;

static constexpr const char* Tag = "[LocalNotifications]";

NotificationProvider::NotificationProvider(Platform::NotificationCenter& center, LocalNotificationSettings settings,
                                           Engine::Frame& frame, Logging::ILogger& logger)
    : m_center(center), m_settings(std::move(settings)), m_frame(frame), m_logger(logger) {}

Engine::Task<> NotificationProvider::Initialize(Engine::CancellationToken token) {
    if (const auto opened = m_center.OpenedBy()) {
        m_analyticsData = {true, opened->group, std::to_string(opened->id)};
    } else {
        m_logger.Information("{0} There was no click registered on delivered notification", Tag);
    }
    m_center.RequestPermission();
    co_await m_frame.Until([this] { return m_center.Permission() != NotificationPermission::RequestPending; },
                           std::move(token));
    m_permission = m_center.Permission();
    m_logger.Information("{0} Notifications Initialized with status {1}", Tag, m_permission);
}

void NotificationProvider::SendNotification(Platform::Notification notification) {
    if (!IsNotificationPermissionGranted()) return;
    if (notification.channelId.empty()) {
        notification.channelId = "Default";
    } else if (!m_center.HasChannel(notification.channelId)) {
        RegisterChannel(notification.channelId);
    }
    notification.smallIcon = m_settings.smallNotificationImageName;
    notification.largeIcon = m_settings.largeNotificationImageName;
    m_logger.Information("{0} Notification scheduled with data: {1} '{2}' on {3}", Tag, notification.id, notification.title,
                         notification.channelId);
    m_center.Schedule(std::move(notification));
}

void NotificationProvider::RegisterChannel(const std::string& id) {
    m_center.RegisterChannel(
        {.id = id, .name = id, .description = "Default Channel", .groupId = id + "_group", .groupName = id});
}

void NotificationProvider::ClearAllNotifications() {
    m_center.CancelDisplayed();
    m_center.CancelScheduled();
    m_logger.Information("{0} All scheduled notifications are removed now", Tag);
}

void NotificationProvider::ClearDeliveredNotifications() {
    m_center.CancelDisplayed();
    m_logger.Information("{0} All delivered notifications are removed now", Tag);
}

void NotificationProvider::ClearChannel(std::string_view channelId) { m_center.DeleteChannel(channelId); }

}
