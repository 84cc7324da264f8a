#pragma once

#include <random>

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

// Something that a feature wants the player to be reminded of.
struct NotificationPlan {
    std::string type;             // by which the configuration gives it a text
    int32_t intervalSeconds = 0;  // from now
    std::string channelId;
    // What would come at night waits for the morning. Otherwise it does not come at all.
    bool shouldReScheduleInAllowedInterval = false;
};

// A feature with reminders.
class INotificationsDataProvider {
public:
    virtual ~INotificationsDataProvider() = default;

    // Of two for the same second the one with the lower order comes first.
    virtual int32_t NotificationOrder() const = 0;
    virtual std::vector<NotificationPlan> BuildPlans() = 0;
};

// How features ask for their reminders to be planned anew, or to be taken back by their channel. Nothing happens before the
// first planning, which the main screen begins.
struct NotificationRequests {
    Engine::Signal<> NotificationRescheduleRequested;
    Engine::Signal<const std::string&> ClearChannelRequested;
};

// Plans what the player hears from the game while it is closed: when lives are back, when a present waits, when an event
// ends, and after a long time that there is a game.
class LocalNotifications {
public:
    struct Sources {
        const Configuration::LocalNotificationsConfig& config;
        const Configuration::ShopConfig& shopConfig;
        const Saves::ShopData& shopData;
        std::vector<INotificationsDataProvider*> features;
    };

    LocalNotifications(Sources sources, LocalNotificationsContentConfig content,
                       const Localization::ILocalizationManager& texts,
                       Velmora::Notifications::NotificationProvider& provider, NotificationRequests& requests,
                       Engine::Frame& frame);

    // Puts new notifications in the place of all that were scheduled. That goes on when nobody waits for it.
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
    Engine::Task<> Schedule();
    std::vector<Planned> Collect();
    void Add(std::vector<Planned>& all, NotificationPlan plan, std::string contentId, int32_t order) const;
    std::vector<std::string> DrawContentIds(std::string_view type, size_t count);
    std::vector<Planned> Arrange(std::vector<Planned> all) const;
    Engine::Task<std::vector<Platform::Notification>> Write(std::vector<Planned> planned) const;
    Engine::Task<std::string> WriteLine(EmojiType emoji, std::string key) const;

    const Sources m_sources;
    const LocalNotificationsContentConfig m_content;
    const Localization::ILocalizationManager& m_texts;
    Velmora::Notifications::NotificationProvider& m_provider;
    NotificationRequests& m_requests;
    Engine::Frame& m_frame;

    bool m_isInitialized = false;
    int m_runs = 0;
    std::mt19937 m_random{std::random_device()()};
    std::vector<Engine::Subscription> m_subscriptions;
    Engine::TaskScope m_background;
};

}
