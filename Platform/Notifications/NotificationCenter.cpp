#include "Platform/Notifications/NotificationCenter.h"

namespace Platform {

NotificationCenterStandIn::NotificationCenterStandIn(Engine::Frame& frame)
    : m_frame(frame), m_question(frame.Errors()),
      m_eachFrame(frame.OnPhase(Engine::FramePhase::Update, [this] { ShowDueNotifications(); })) {}

void NotificationCenterStandIn::RequestPermission() {
    permission = NotificationPermission::RequestPending;
    m_question.Run([this]() -> Engine::Task<> {
        co_await m_frame.Seconds(answerSeconds);
        permission = answer;
    });
}

void NotificationCenterStandIn::RegisterChannel(NotificationChannel channel) {
    const std::string id = channel.id;
    channels.insert_or_assign(id, std::move(channel));
}

void NotificationCenterStandIn::DeleteChannel(std::string_view id) {
    std::erase_if(channels, [&](const auto& channel) { return channel.first == id; });
    std::erase_if(scheduled, [&](const auto& entry) { return entry.second.channelId == id; });
}

void NotificationCenterStandIn::Schedule(Notification notification) {
    const int32_t id = notification.id;
    scheduled.insert_or_assign(id, std::move(notification));
}

void NotificationCenterStandIn::ShowDueNotifications() {
    const Engine::UtcTime now = m_frame.Clock().UtcNow();
    std::erase_if(scheduled, [&](const auto& entry) {
        const bool isDue = entry.second.fireTime <= now;
        if (isDue) displayed.push_back(entry.second);
        return isDue;
    });
}

}
