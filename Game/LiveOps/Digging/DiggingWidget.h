#pragma once

#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/LiveOps/Events/EventWidget.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityPollingService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Session/MiniGames.h"

namespace Game::LiveOps::Digging {

class DiggingWidget : public EventWidget {
public:
    explicit DiggingWidget(Engine::Container& services)
        : EventWidget(services, services.Get<DiggingService>(),
                      {Services::RewardsBuffer::RewardType::DiggingTokens, Services::RewardsBuffer::RewardOrigin::Events}) {}

    Task<> HandleTapAsync() override {
        if (m_digging.CanEnter()) Get<Session::MiniGameService>().LaunchMiniGame(std::string(m_digging.Id()));
        co_return;
    }
    void ProcessFinish(Services::Widgets::FeatureWidgetViewBase& widget, const std::any& payload) override {
        EventWidget::ProcessFinish(widget, payload);
        Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::DiggingChargeIntoWidget);
    }

private:
    bool IsShown() const override { return m_digging.IsWidgetAvailable() && m_internet.IsReachable(); }
    void Decorate(FeatureWidgetState& state) const override { state.hasNotification = m_digging.Tokens() > 0; }

    DiggingService& m_digging = Get<DiggingService>();
    Services::InternetReachability::InternetReachabilityPollingService& m_internet = Get();
    Engine::Subscription m_network = m_internet.ReachabilityChanged.Subscribe([this](bool) { RefreshWidget(); });
};

}
