#pragma once

#include "Modules/Logging/ILogger.h"
#include "Platform/Notifications/NotificationCenter.h"

namespace Velmora::Notifications {

// Which notification has brought the player here, if any, for the statistics.
struct NotificationAnalyticsData {
    bool isPushLogin = false;
    std::string pushType;
    std::string pushNumber = "0";
};

struct LocalNotificationSettings {
    std::string smallNotificationImageName = "icon_small";
    std::string largeNotificationImageName = "icon_large";
};

// Schedules notifications on the device, if the player allows it.
class NotificationProvider {
public:
    NotificationProvider(Platform::NotificationCenter& center, LocalNotificationSettings settings, Engine::Frame& frame,
                         Logging::ILogger& logger);

    // Asks the player for the permission, and ends with the answer. Nothing can be sent before.
    Engine::Task<> Initialize(Engine::CancellationToken token = {});
    bool IsNotificationPermissionGranted() const { return m_permission == Platform::NotificationPermission::Allowed; }
    const NotificationAnalyticsData& AnalyticsData() const { return m_analyticsData; }

    // Shows it when its time has come. One that is scheduled under the same id is replaced.
    void SendNotification(Platform::Notification notification);

    void ClearAllNotifications();
    // Those that the player has seen.
    void ClearDeliveredNotifications();
    // A channel and what is scheduled on it.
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
