#pragma once

#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/LiveOps/Events/EventWidget.h"

namespace Game::LiveOps::Digging {

// The button on the main screen, into which spades fly.
class DiggingWidget : public EventWidget {
public:
    explicit DiggingWidget(Engine::Container& services)
        : EventWidget(services, services.Get<DiggingService>(),
                      {Services::RewardsBuffer::RewardType::DiggingTokens, Services::RewardsBuffer::RewardOrigin::Events}) {}

    Task<> HandleTapAsync() override { return m_digging.RunMainMenuFlow(); }

private:
    bool IsShown() const override { return m_digging.IsRunning() && !m_digging.IsCompleted(); }
    void Decorate(FeatureWidgetState& state) const override { state.hasNotification = m_digging.Tokens() > 0; }

    DiggingService& m_digging = Get<DiggingService>();
};

}
