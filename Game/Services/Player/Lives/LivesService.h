#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Saves/Records/Lives.h"
#include "Game/Services/Interface/TopBar/IHoodCounterAvailabilityProvider.h"
#include "Game/Services/Player/Lives/InfiniteLivesModule.h"
#include "Game/Services/Player/Lives/LifePurchaser.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Services::Lives {

class LivesService : public ILivesService,
                     public TopBar::IHoodCounterAvailabilityProvider,
                     public Velmora::Lifecycle::IApplicationEventsListener,
                     Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Call once the save is loaded.
    void Initialize();

    bool IsEnable() const override;
    int32_t CurrentLives() const override { return m_limited.CurrentLives(); }
    bool AreLivesFull() const override { return m_limited.AreLivesFull(); }
    bool HasInfinityLives() const override { return m_infinite.HasInfinityLives(); }
    bool HasAtLeastOneLife() const override { return CurrentLives() >= 1 || HasInfinityLives(); }
    Engine::UtcTime GetUtcTimeAtFullLivesRestored() const override { return m_limited.GetUtcTimeAtFullLivesRestored(); }

    bool TrySpendLife() override { return HasInfinityLives() || m_limited.TrySpendLife(); }
    void AddInfiniteLivesFor(int32_t seconds) override { m_infinite.AddInfiniteLivesFor(seconds); }

    bool LifeRestoreByCurrencyEnable() const override { return m_purchaser.LifeRestoreByCurrencyEnable(); }
    int32_t GetPurchaseByCurrencyPrice() const override { return m_purchaser.GetPurchaseByCurrencyPrice(); }
    bool TryPurchaseLife(bool inGame) override { return m_purchaser.TryPurchaseLife(inGame); }
    bool LifeRestoreByAdsEnable() const override { return m_config.canRestoreLivesByAds; }
    Engine::Task<bool> TakeLifeByAdsAsync() override { return m_purchaser.TakeLifeByAdsAsync(); }
    bool HasAdsRestoreLimit() override { return m_purchaser.HasAdsRestoreLimit(); }
    int32_t MaxAdsPurchasingLimit() override { return m_purchaser.MaxAdsPurchasingLimit(); }
    int32_t CurrentAdsUsedInDayAmount() override { return m_purchaser.CurrentAdsUsedInDayAmount(); }
    bool OfferBannersAvailable() const override { return m_config.showOfferBanner; }

    TopBar::HoodCounterId HoodCounterId() const override { return TopBar::HoodCounterId::Lives; }
    bool IsAvailable() const override { return !Saves::IsCurrentLevelTutorial(m_userData.Data()) && IsEnable(); }

    Engine::Task<> OnFocus(bool hasFocus) override;

    // Call when the player's level has changed. After the configured `minLevel`, each lost level costs a life. The save
    // records that the player has passed `minLevel`, so lost levels still cost lives if `minLevel` is raised later.
    void OnLevelValueChanged();

private:
    Saves::LivesData& Data() const { return m_userData.Data<Saves::LivesData>(); }
    void Forward(Engine::Signal<>& from, Engine::Signal<>& to);

    const Configuration::LivesConfig& m_config = Get<Configuration::LivesConfig>();
    Saves::UserDataService& m_userData = Get();
    LimitedLivesModule& m_limited = Get();
    InfiniteLivesModule& m_infinite = Get();
    LifePurchaser& m_purchaser = Get();
    Notifications::NotificationRequests& m_notifications = Get();
    std::vector<Engine::Subscription> m_subscriptions;
};

class LivesFullNotificationDataProvider : public Notifications::INotificationsDataProvider {
public:
    LivesFullNotificationDataProvider(const ILivesService& lives, const Saves::UserDataService& userData,
                                      const LivesClock& clock)
        : m_lives(lives), m_userData(userData), m_clock(clock) {}

    int32_t NotificationOrder() const override { return 4; }
    std::vector<Notifications::NotificationPlan> BuildPlans() override;

private:
    const ILivesService& m_lives;
    const Saves::UserDataService& m_userData;
    const LivesClock& m_clock;
};

class LivesAnalyticsParamsContributor : public Analytics::ILevelAnalyticsContributor,
                                        public Analytics::IScreenAnalyticsContributor,
                                        Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Contribute(Analytics::EventParams& event, const Analytics::LevelAnalyticsEventContext& context) override;
    void Contribute(Analytics::EventParams& event, const Analytics::GameplayScreenAnalyticsEventContext& context) override;

private:
    const ILivesService& m_lives = Get<ILivesService>();
};

}
