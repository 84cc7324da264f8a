#pragma once

#include "Modules/Logging/ILogger.h"
#include "Platform/Notifications/NotificationCenter.h"

namespace Velmora::Notifications {

// The notification that the player has opened the application with, if any.
struct NotificationAnalyticsData {
    bool isPushLogin = false;
    std::string pushType;
    std::string pushNumber = "0";
};

struct LocalNotificationSettings {
    std::string smallNotificationImageName = "icon_small";
    std::string largeNotificationImageName = "icon_large";
};

class NotificationProvider {
public:
    NotificationProvider(Platform::NotificationCenter& center, LocalNotificationSettings settings, Engine::Frame& frame,
                         Logging::ILogger& logger);

    // Asks the player for permission and waits for the answer. No notification can be sent before that.
    Engine::Task<> Initialize(Engine::CancellationToken token = {});
    bool IsNotificationPermissionGranted() const { return m_permission == Platform::NotificationPermission::Allowed; }
    const NotificationAnalyticsData& AnalyticsData() const { return m_analyticsData; }

    // Schedules a notification, and replaces one with the same id. Does nothing without the player's permission.
    void SendNotification(Platform::Notification notification);

    void ClearAllNotifications();
    void ClearDeliveredNotifications();
    // Deletes a channel and the notifications that are scheduled on it.
    void ClearChannel(std::string_view channelId);

private:
    void RegisterChannel(const std::string& id);

    Platform::NotificationCenter& m_center;
    const LocalNotificationSettings m_settings;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;
    Platform::NotificationPermission m_permission = Platform::NotificationPermission::NotRequested;
    NotificationAnalyticsData m_analyticsData;
};

}
