#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Frame/Frame.h"
#include "Engine/Records/Record.h"

namespace Platform {

enum class NotificationPermission : int32_t {
    NotRequested,
    Allowed,
    Denied,
    DeniedDontAskAgain,
    RequestPending,
    BlockedForApplication,
};
ENUM_NAMES(NotificationPermission, NotRequested, Allowed, Denied, DeniedDontAskAgain, RequestPending, BlockedForApplication)

// A message that the device shows at a given time, even if the application is not running.
struct Notification {
    int32_t id = 0;
    std::string title;
    std::string text;
    std::string group;  // the topic of the notification
    std::string channelId;
    Engine::UtcTime fireTime;
    bool isShownInForeground = false;  // also shown while the player is in the application
    std::string smallIcon;
    std::string largeIcon;
};

// A kind of notification that the player can turn off in the settings of the device.
struct NotificationChannel {
    std::string id;
    std::string name;
    std::string description;
    std::string groupId;
    std::string groupName;
};

// The device's own service for notifications.
class NotificationCenter {
public:
    virtual ~NotificationCenter() = default;

    // Asks the player for permission. `Permission` returns the answer.
    virtual void RequestPermission() = 0;
    virtual NotificationPermission Permission() const = 0;

    virtual bool HasChannel(std::string_view id) const = 0;
    virtual void RegisterChannel(NotificationChannel channel) = 0;
    // Also cancels the notifications that are scheduled on this channel.
    virtual void DeleteChannel(std::string_view id) = 0;

    // Replaces the scheduled notification with the same id.
    virtual void Schedule(Notification notification) = 0;
    virtual void CancelScheduled() = 0;
    virtual void CancelDisplayed() = 0;

    // The notification with which the player has opened the application.
    virtual std::optional<Notification> OpenedBy() const = 0;
};

// For tests, and for devices without notifications. Shows nothing, but moves notifications from `scheduled` to
// `displayed` when they are due.
class NotificationCenterStandIn : public NotificationCenter {
public:
    explicit NotificationCenterStandIn(Engine::Frame& frame);

    void RequestPermission() override;
    NotificationPermission Permission() const override { return permission; }
    bool HasChannel(std::string_view id) const override { return channels.contains(id); }
    void RegisterChannel(NotificationChannel channel) override;
    void DeleteChannel(std::string_view id) override;
    void Schedule(Notification notification) override;
    void CancelScheduled() override { scheduled.clear(); }
    void CancelDisplayed() override { displayed.clear(); }
    std::optional<Notification> OpenedBy() const override { return openedBy; }

    NotificationPermission answer = NotificationPermission::Allowed;  // the player's answer
    double answerSeconds = 0;                                         // delay of the answer
    std::optional<Notification> openedBy;

    NotificationPermission permission = NotificationPermission::NotRequested;
    std::map<std::string, NotificationChannel, std::less<>> channels;
    std::map<int32_t, Notification> scheduled;
    std::vector<Notification> displayed;

private:
    void ShowDueNotifications();

    Engine::Frame& m_frame;
    Engine::TaskScope m_question;
    Engine::Subscription m_eachFrame;
};

}
