#include "Game/Services/Player/Lives/LivesService.h"

#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Saves/Records/Lives.h"

namespace Game::Services::Lives {

void LivesService::Initialize() {
    if (!Data().isInited) {
        m_limited.FillLives();
        OnLevelValueChanged();
    }
    m_infinite.Initialize();
    m_purchaser.Initialize();
    m_limited.Initialize();
    m_userData.SavePlayerData();

    Forward(m_limited.OnLifeRestored, OnLifeRestored);
    Forward(m_limited.OnLifeSpent, OnLifeSpent);
    Forward(m_infinite.OnInfiniteLivesApplied, OnInfiniteLivesApplied);
    Forward(m_infinite.OnInfiniteLivesFinished, OnInfiniteLivesFinished);
    m_subscriptions.push_back(m_purchaser.OnLimitsReset.Subscribe([this] { OnLimitsReset.Fire(); }));
    m_subscriptions.push_back(Get<Velmora::Lifecycle::ApplicationEventsInvoker>().AddListener(
        *this, Velmora::Lifecycle::ListenerPriorityLevel::High));
    m_subscriptions.push_back(
        Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<Levels::GameplayControllerStateEvent>(
            [this](const auto&) { OnLevelValueChanged(); }));
}

void LivesService::Forward(Engine::Signal<>& from, Engine::Signal<>& to) {
    m_subscriptions.push_back(from.Subscribe([this, &to] {
        to.Fire();
        m_notifications.NotificationRescheduleRequested.Fire();
    }));
}

// Without a maximum, no player would ever have a life again. So lives count as switched off.
bool LivesService::IsEnable() const {
    return m_config.enable && m_config.maxAmount > 0 && (m_config.minLevel < m_userData.LevelNumber() || Data().isInited);
}

void LivesService::OnLevelValueChanged() {
    if (Data().isInited || !IsEnable()) return;
    Data().isInited = true;
    // Initialize has already filled the lives, but the player may have deleted the save since then.
    m_limited.FillLives();
    m_userData.SavePlayerData();
}

Engine::Task<> LivesService::OnFocus(bool hasFocus) {
    if (!hasFocus) co_return;
    const bool isNewDay = m_purchaser.SyncState();
    if (m_limited.SyncState() || isNewDay) m_limited.OnLifeRestored.Fire();
    m_infinite.SyncState();
    m_notifications.NotificationRescheduleRequested.Fire();
    m_userData.SavePlayerData();
}

std::vector<Notifications::NotificationPlan> LivesFullNotificationDataProvider::BuildPlans() {
    if (!m_lives.IsEnable() || m_lives.AreLivesFull()) return {};
    const int64_t full = Time::ToUnixSeconds(m_lives.GetUtcTimeAtFullLivesRestored());
    // While lives are infinite, the player does not need to know that the normal lives are full.
    if (m_lives.HasInfinityLives() && full <= m_userData.Data<Saves::LivesData>().infiniteLivesFinishTime) return {};
    const int64_t interval = full - m_clock.Now();
    if (interval <= 0) return {};
    return {{"LivesFull", static_cast<int32_t>(interval), "LivesFull_channel", true}};
}

void LivesAnalyticsParamsContributor::Contribute(Analytics::EventParams& event,
                                                 const Analytics::LevelAnalyticsEventContext&) {
    const bool areCounted = m_lives.IsEnable();
    event.Add(Analytics::AnalyticsParams::LivesAmount, areCounted ? m_lives.CurrentLives() : 0);
    event.Add(Analytics::AnalyticsParams::LivesState, !areCounted                  ? "disabled"
                                                      : m_lives.HasInfinityLives() ? "unlimited"
                                                                                   : "normal");
}

void LivesAnalyticsParamsContributor::Contribute(Analytics::EventParams& event,
                                                 const Analytics::GameplayScreenAnalyticsEventContext&) {
    if (!event.Has(Analytics::AnalyticsParams::ScreenName, Analytics::ScreenAnalyticsKeys::NeedMoreLives)) return;
    event.Add(Analytics::AnalyticsParams::Context, R"({"lives_amount":)" + std::to_string(m_lives.CurrentLives()) + "}");
}

}
