#include "Game/Services/Connections/Notifications/LocalNotifications.h"

#include <algorithm>

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"

namespace Game::Services::Notifications {

using Configuration::LocalNotificationPushData;
using Engine::Task;
using std::chrono::seconds;

namespace {

constexpr auto Horizon = std::chrono::hours(72);

constexpr const char* ReturnNotificationName = "Reengagement";
constexpr const char* ReturnNotificationsChannel = "Reengagement_channel";
constexpr int32_t ReturnNotificationOrder = 3;
constexpr const char* StoreRewardNotificationName = "StoreReward";
constexpr const char* StoreRewardNotificationsChannel = "StoreReward_channel";
constexpr int32_t StoreRewardNotificationOrder = 2;

const LocalNotificationPushData* FindPush(const Configuration::LocalNotificationsConfig& config, std::string_view type) {
    const auto found = std::ranges::find(config.pushes, type, &LocalNotificationPushData::type);
    return found == config.pushes.end() ? nullptr : &*found;
}

}

LocalNotifications::LocalNotifications(Sources sources, LocalNotificationsContentConfig content,
                                       const Localization::ILocalizationManager& texts,
                                       Velmora::Notifications::NotificationProvider& provider,
                                       NotificationRequests& requests, WindowEvents& windowEvents, Engine::Frame& frame)
    : m_sources(std::move(sources)), m_content(std::move(content)), m_texts(texts), m_provider(provider),
      m_requests(requests), m_windowEvents(windowEvents), m_frame(frame), m_background(frame.Errors()) {}

void LocalNotifications::Initialize() {
    if (std::exchange(m_isInitialized, true)) return;
    m_provider.ClearDeliveredNotifications();
    // A game in the background may still run. When it restores the last life there, it must not replace the notification
    // that says so, or remove others that the player has not seen yet.
    m_subscriptions.push_back(m_requests.NotificationRescheduleRequested.Subscribe([this] {
        if (!IsPlayerAway()) m_background.Run(Schedule());
    }));
    m_subscriptions.push_back(
        m_requests.ClearChannelRequested.Subscribe([this](const std::string& channelId) { ClearChannel(channelId); }));
    m_subscriptions.push_back(m_windowEvents.Subscribe([this](const auto& event) { OnWindowEvent(event); }));
}

void LocalNotifications::OnWindowEvent(const Engine::Drawing::WindowEvent& event) {
    const bool wasAway = IsPlayerAway();
    if (const auto* focus = std::get_if<Engine::Drawing::FocusEvent>(&event)) m_hasFocus = focus->hasFocus;
    if (const auto* pause = std::get_if<Engine::Drawing::PauseEvent>(&event)) m_isPaused = pause->isPaused;
    if (IsPlayerAway() != wasAway) m_background.Run(Schedule());
}

Task<> LocalNotifications::Schedule() {
    Initialize();
    const int run = ++m_runs;
    std::vector<Platform::Notification> notifications;
    if (m_sources.config.localEnable) {
        // Once the texts are loaded, there is no wait from here on. When the player leaves, there may be no further frame.
        if (!m_texts.IsInitialized()) co_await m_frame.Until([this] { return m_texts.IsInitialized(); });
        notifications = co_await Write(Arrange(Collect()));
    }
    // If a later run has started meanwhile, that run schedules the notifications.
    if (run != m_runs) co_return;
    m_provider.ClearAllNotifications();
    if (!m_sources.config.localEnable) co_return;
    for (auto& notification : notifications) m_provider.SendNotification(std::move(notification));
}

std::vector<LocalNotifications::Planned> LocalNotifications::Collect() {
    std::vector<Planned> all;
    if (const auto* push = FindPush(m_sources.config, ReturnNotificationName)) {
        const auto ids = PickContentIds(push->type, push->timeIntervals.size());
        for (size_t i = 0; i < ids.size(); ++i) {
            Add(all, {push->type, push->timeIntervals[i], ReturnNotificationsChannel, true}, ids[i],
                ReturnNotificationOrder);
        }
    }
    if (const auto* pack = m_sources.shopConfig.shopBlocks.TryGetRewardedPack()) {
        const auto ready = m_sources.shopData.lastTimeCoinsForReward.Utc() + seconds(pack->rechargeSeconds);
        const auto left = std::chrono::duration_cast<seconds>(ready - m_frame.Clock().UtcNow());
        const int32_t interval = left <= Horizon ? static_cast<int32_t>(std::max(left, seconds(0)).count()) : 0;
        for (const auto& id : PickContentIds(StoreRewardNotificationName, 1)) {
            Add(all, {StoreRewardNotificationName, interval, StoreRewardNotificationsChannel, true}, id,
                StoreRewardNotificationOrder);
        }
    }
    for (INotificationsDataProvider* feature : m_sources.features) {
        for (NotificationPlan& plan : feature->BuildPlans()) {
            for (const auto& id : PickContentIds(plan.type, 1)) Add(all, plan, id, feature->NotificationOrder());
        }
    }
    return all;
}

void LocalNotifications::Add(std::vector<Planned>& all, NotificationPlan plan, std::string contentId, int32_t order) const {
    if (plan.intervalSeconds <= 0) return;
    const Engine::UtcTime time = m_frame.Clock().UtcNow() + seconds(plan.intervalSeconds);
    all.push_back({std::move(plan), std::move(contentId), order, time});
}

std::vector<std::string> LocalNotifications::PickContentIds(std::string_view type, size_t count) {
    const auto* push = FindPush(m_sources.config, type);
    std::vector<std::string> ids = push ? push->id : std::vector<std::string>();
    if (m_sources.hasWonAllLevels()) {
        std::erase_if(ids, [this](const std::string& id) {
            const auto* content = m_content.Find(id);
            return content && content->invitesToLevels;
        });
    }
    std::ranges::shuffle(ids, m_random);
    ids.resize(std::min(count, ids.size()));
    return ids;
}

// Sorts the notifications by time. Drops those that are too far in the future, and moves or drops those outside of the
// allowed hours.
std::vector<LocalNotifications::Planned> LocalNotifications::Arrange(std::vector<Planned> all) const {
    std::ranges::stable_sort(all, {}, [](const Planned& planned) { return std::pair(planned.time, planned.order); });
    const auto& allowed = m_sources.config.timeIntervals;
    const Engine::UtcTime horizon = m_frame.Clock().UtcNow() + Horizon;
    std::erase_if(all, [&](const Planned& planned) {
        const bool isAllowed = allowed.IsWithinAllowed(Engine::ToLocal(planned.time));
        return planned.time > horizon || (!isAllowed && !planned.plan.shouldReScheduleInAllowedInterval);
    });
    for (Planned& planned : all) {
        const Engine::LocalTime time = Engine::ToLocal(planned.time);
        if (!allowed.IsWithinAllowed(time)) planned.time = Engine::ToUtc(allowed.GetNextAllowedStart(time));
    }
    return all;
}

Task<std::vector<Platform::Notification>> LocalNotifications::Write(std::vector<Planned> planned) const {
    std::vector<Platform::Notification> notifications;
    for (size_t i = 0; i < planned.size(); ++i) {
        const auto* content = m_content.Find(planned[i].contentId);
        if (!content) continue;
        Platform::Notification notification{.id = static_cast<int32_t>(i),
                                            .group = planned[i].plan.type,
                                            .channelId = planned[i].plan.channelId,
                                            .fireTime = planned[i].time};
        notification.title = co_await WriteLine(content->titleEmoji, content->titleKey);
        notification.text = co_await WriteLine(content->bodyEmoji, content->bodyKey);
        notifications.push_back(std::move(notification));
    }
    co_return notifications;
}

Task<std::string> LocalNotifications::WriteLine(EmojiType emoji, std::string key) const {
    const std::string text = co_await m_texts.GetLocalizedStringAsync(std::move(key));
    co_return std::string(EmojiOf(emoji)) + " " + text;
}

}
