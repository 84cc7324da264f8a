#include "Game/LiveOps/FeatureNotifications.h"

namespace Game::LiveOps {

std::vector<Services::Notifications::NotificationPlan> FeatureNotifications::BuildPlans() {
    Get<Services::Notifications::NotificationRequests>().ClearChannelRequested.Fire(m_channel);
    if (const auto now = Get<Services::Time::IServerTimeProvider>().SyncedUtcTime()) Plan(m_now = *now);
    return std::exchange(m_plans, {});
}

bool FeatureNotifications::ScheduleReminder(std::string_view type, UtcTime when, AtNight atNight) {
    const auto delay = std::chrono::ceil<std::chrono::seconds>(when - m_now).count();
    if (delay < 1) return false;
    m_plans.push_back({std::string(type), static_cast<int32_t>(delay), m_channel, atNight == AtNight::Wait});
    return true;
}

}
