#pragma once

#include <filesystem>
#include <functional>
#include <set>

#include "Engine/Drawing/WindowEvent.h"
#include "Platform/Device/Program.h"
#include "Platform/Notifications/NotificationCenter.h"

namespace Platform {

// Notifications on a Linux desktop. While the game runs, it shows them itself. While its window has the focus, it only
// shows those with `isShownInForeground` and drops the others. When the game is closed or minimised, systemd timers of
// the user show them. The timers are stopped when the window is restored, or when the game cancels its notifications
// after a restart. If the desktop has no notification service, nothing is shown.
class DesktopNotificationCenter : public NotificationCenter {
public:
    using Start = std::function<bool(std::vector<std::string> command)>;

    DesktopNotificationCenter(Engine::Frame& frame, Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent,
                              const std::filesystem::path& dataFolder, Start start = StartProgram);
    ~DesktopNotificationCenter() override { StartTimers(); }

    // No question is needed, because players can turn notifications off in the desktop's settings.
    void RequestPermission() override { m_permission = NotificationPermission::Allowed; }
    NotificationPermission Permission() const override { return m_permission; }

    bool HasChannel(std::string_view id) const override { return m_channels.contains(id); }
    void RegisterChannel(NotificationChannel channel) override { m_channels.insert(std::move(channel.id)); }
    void DeleteChannel(std::string_view id) override;

    void Schedule(Notification notification) override;
    void CancelScheduled() override;
    void CancelDisplayed() override;

    // The desktop does not report which notification the player has clicked.
    std::optional<Notification> OpenedBy() const override { return std::nullopt; }

private:
    void OnWindowEvent(const Engine::Drawing::WindowEvent& event);
    void ShowDueNotifications();
    void StartTimers();
    void CancelTimers();
    void StartTimer(const Notification& notification);
    void StopTimers(std::string_view channelId);
    std::vector<std::string> CommandFor(const Notification& notification) const;

    Engine::Frame& m_frame;
    const std::filesystem::path m_displayed;  // file with the desktop's ids of the notifications that were shown
    const Start m_start;

    NotificationPermission m_permission = NotificationPermission::NotRequested;
    std::set<std::string, std::less<>> m_channels;
    std::map<int32_t, Notification> m_scheduled;
    bool m_isInFront = true;
    bool m_hasTimers = false;
    // Set when the game is paused. The timers start in the next frame, because the game may still replace its
    // notifications when it learns about the pause.
    bool m_needsTimers = false;
    // Whether there may be timers to stop. At first, these are the timers of an earlier process.
    bool m_mayFindTimers = true;
    Engine::Subscription m_windowEvents;
    Engine::Subscription m_eachFrame;
};

}
