#pragma once

#include <random>

#include "Engine/Drawing/WindowEvent.h"
#include "Game/Services/Connections/Notifications/NotificationContent.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Modules/Notifications/NotificationProvider.h"

namespace Game::Services::Configuration {
struct LocalNotificationsConfig;
struct ShopConfig;
}
namespace Game::Services::Saves {
struct ShopData;
}

namespace Game::Services::Notifications {

struct NotificationPlan {
    std::string type;             // selects the possible texts in LocalNotificationsConfig::pushes
    int32_t intervalSeconds = 0;  // time from now
    std::string channelId;
    // Whether a notification outside of the allowed hours is postponed until these hours begin. Otherwise it is
    // dropped.
    bool shouldReScheduleInAllowedInterval = false;
};

class INotificationsDataProvider {
public:
    virtual ~INotificationsDataProvider() = default;

    // If two notifications are due at the same time, the one with the lower order comes first.
    virtual int32_t NotificationOrder() const = 0;
    virtual std::vector<NotificationPlan> BuildPlans() = 0;
};

// Requests are ignored until the main screen has scheduled the notifications for the first time, and while the player is
// away.
struct NotificationRequests {
    Engine::Signal<> NotificationRescheduleRequested;
    Engine::Signal<const std::string&> ClearChannelRequested;
};

// Schedules the notifications that the player gets while the game is closed or in the background. They are planned again
// whenever the player leaves the game, and stay unchanged until the player comes back.
class LocalNotifications {
public:
    struct Sources {
        const Configuration::LocalNotificationsConfig& config;
        const Configuration::ShopConfig& shopConfig;
        const Saves::ShopData& shopData;
        std::vector<INotificationsDataProvider*> features;
        std::function<bool()> hasWonAllLevels = [] { return false; };
    };
    using WindowEvents = Engine::Signal<const Engine::Drawing::WindowEvent&>;

    LocalNotifications(Sources sources, LocalNotificationsContentConfig content,
                       const Localization::ILocalizationManager& texts,
                       Velmora::Notifications::NotificationProvider& provider, NotificationRequests& requests,
                       WindowEvents& windowEvents, Engine::Frame& frame);

    // Replaces all scheduled notifications. The work continues if the caller destroys the task.
    Engine::Task<> ScheduleNotificationsAsync() { return m_background.Join(Schedule()); }
    void ClearChannel(const std::string& channelId) { m_provider.ClearChannel(channelId); }

private:
    struct Planned {
        NotificationPlan plan;
        std::string contentId;
        int32_t order = 0;
        Engine::UtcTime time;
    };

    void Initialize();
    void OnWindowEvent(const Engine::Drawing::WindowEvent& event);
    bool IsPlayerAway() const { return m_isPaused || !m_hasFocus; }
    Engine::Task<> Schedule();
    std::vector<Planned> Collect();
    void Add(std::vector<Planned>& all, NotificationPlan plan, std::string contentId, int32_t order) const;
    std::vector<std::string> PickContentIds(std::string_view type, size_t count);
    std::vector<Planned> Arrange(std::vector<Planned> all) const;
    Engine::Task<std::vector<Platform::Notification>> Write(std::vector<Planned> planned) const;
    Engine::Task<std::string> WriteLine(EmojiType emoji, std::string key) const;

    const Sources m_sources;
    const LocalNotificationsContentConfig m_content;
    const Localization::ILocalizationManager& m_texts;
    Velmora::Notifications::NotificationProvider& m_provider;
    NotificationRequests& m_requests;
    WindowEvents& m_windowEvents;
    Engine::Frame& m_frame;

    bool m_isInitialized = false;
    bool m_isPaused = false;
    bool m_hasFocus = true;
    int m_runs = 0;
    std::mt19937 m_random{std::random_device()()};
    std::vector<Engine::Subscription> m_subscriptions;
    Engine::TaskScope m_background;
};

}
