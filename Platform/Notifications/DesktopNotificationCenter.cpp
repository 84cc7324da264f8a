#include "Platform/Notifications/DesktopNotificationCenter.h"

#include <algorithm>
#include <cstdio>
#include <sstream>

#include "Engine/Files/Files.h"

namespace Platform {

static constexpr const char* Service = "org.freedesktop.Notifications";
static constexpr const char* Place = "/org/freedesktop/Notifications";

// The name of the systemd timer for a notification. If an argument contains "*", the result is a pattern for several
// timers. All other special characters of the channel's id are replaced with "_".
static std::string TimerName(std::string_view channelId, std::string_view id) {
    std::string name = "quillbrook-" + std::string(channelId) + "-";
    for (char& letter : name) {
        const bool isPlain = (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
                             (letter >= '0' && letter <= '9') || letter == '-' || letter == '*';
        if (!isPlain) letter = '_';
    }
    return name + std::string(id);
}

static std::string CalendarTime(Engine::UtcTime time) {
    const auto day = std::chrono::floor<std::chrono::days>(time);
    const std::chrono::year_month_day date(day);
    const std::chrono::hh_mm_ss clock(std::chrono::floor<std::chrono::seconds>(time - day));
    char text[64];
    std::snprintf(text, sizeof text, "%04d-%02u-%02u %02d:%02d:%02d UTC", static_cast<int>(date.year()),
                  static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()),
                  static_cast<int>(clock.hours().count()), static_cast<int>(clock.minutes().count()),
                  static_cast<int>(clock.seconds().count()));
    return text;
}

DesktopNotificationCenter::DesktopNotificationCenter(Engine::Frame& frame,
                                                     Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent,
                                                     const std::filesystem::path& dataFolder, Start start)
    : m_frame(frame), m_displayed(dataFolder / "displayed-notifications"), m_start(std::move(start)),
      m_windowEvents(windowEvent.Subscribe([this](const auto& event) { OnWindowEvent(event); })),
      m_eachFrame(frame.OnPhase(Engine::FramePhase::Update, [this] { ShowDueNotifications(); })) {}

void DesktopNotificationCenter::OnWindowEvent(const Engine::Drawing::WindowEvent& event) {
    if (const auto* focus = std::get_if<Engine::Drawing::FocusEvent>(&event)) m_isInFront = focus->hasFocus;
    if (const auto* pause = std::get_if<Engine::Drawing::PauseEvent>(&event)) {
        m_needsTimers = pause->isPaused;
        if (!pause->isPaused) CancelTimers();
    }
}

// The command that shows a notification. It also appends the desktop's id of the notification to the file m_displayed.
// CancelDisplayed needs this id.
std::vector<std::string> DesktopNotificationCenter::CommandFor(const Notification& notification) const {
    return {"sh",
            "-c",
            R"(busctl "$@" >> "$0")",
            m_displayed.string(),
            "--user",
            "--",
            "call",
            Service,
            Place,
            Service,
            "Notify",
            "susssasa{sv}i",
            "Quillbrook",
            "0",
            notification.smallIcon,
            notification.title,
            notification.text,
            "0",
            "0",
            "-1"};
}

void DesktopNotificationCenter::ShowDueNotifications() {
    if (m_needsTimers) StartTimers();
    if (m_hasTimers) return;
    std::erase_if(m_scheduled, [&](const auto& entry) {
        const Notification& notification = entry.second;
        if (notification.fireTime > m_frame.Clock().UtcNow()) return false;
        if (!m_isInFront || notification.isShownInForeground) m_start(CommandFor(notification));
        return true;
    });
}

void DesktopNotificationCenter::StartTimers() {
    m_needsTimers = false;
    if (std::exchange(m_hasTimers, true)) return;
    m_mayFindTimers = true;
    for (const auto& [id, notification] : m_scheduled) StartTimer(notification);
}

void DesktopNotificationCenter::StartTimer(const Notification& notification) {
    std::vector<std::string> command{"systemd-run",
                                     "--user",
                                     "--quiet",
                                     "--unit=" + TimerName(notification.channelId, std::to_string(notification.id)),
                                     "--on-calendar=" + CalendarTime(notification.fireTime),
                                     "--"};
    for (const std::string& argument : CommandFor(notification)) {
        // systemd-run replaces "$name" with the value of a variable, so "$" has to be doubled.
        std::string& escaped = command.emplace_back();
        for (const char letter : argument) escaped.append(letter == '$' ? 2 : 1, letter);
    }
    m_start(std::move(command));
}

void DesktopNotificationCenter::CancelTimers() {
    if (!std::exchange(m_hasTimers, false)) return;
    StopTimers("*");
    // The timers have already shown the notifications that are due.
    std::erase_if(m_scheduled, [&](const auto& entry) { return entry.second.fireTime <= m_frame.Clock().UtcNow(); });
}

void DesktopNotificationCenter::StopTimers(std::string_view channelId) {
    if (!m_mayFindTimers) return;
    if (channelId == "*") m_mayFindTimers = false;
    m_start({"systemctl", "--user", "--quiet", "stop", TimerName(channelId, "*.timer")});
}

void DesktopNotificationCenter::DeleteChannel(std::string_view id) {
    if (const auto channel = m_channels.find(id); channel != m_channels.end()) m_channels.erase(channel);
    std::erase_if(m_scheduled, [&](const auto& entry) { return entry.second.channelId == id; });
    StopTimers(id);
}

void DesktopNotificationCenter::Schedule(Notification notification) {
    const int32_t id = notification.id;
    if (m_hasTimers) StartTimer(notification);
    m_scheduled.insert_or_assign(id, std::move(notification));
}

void DesktopNotificationCenter::CancelScheduled() {
    m_scheduled.clear();
    StopTimers("*");
    // StopTimers does not wait until the timers have stopped. It could also stop the timer of a notification that is
    // scheduled right after this call. So a minimised game shows new notifications itself. Their timers start when it
    // is closed.
    m_hasTimers = false;
}

void DesktopNotificationCenter::CancelDisplayed() {
    std::istringstream lines(Engine::Files::Read(m_displayed).value_or(""));
    for (std::string type, number; lines >> type >> number;) {
        m_start({"busctl", "--user", "--quiet", "--", "call", Service, Place, Service, "CloseNotification", "u", number});
    }
    std::error_code ignored;
    std::filesystem::remove(m_displayed, ignored);
}

}
