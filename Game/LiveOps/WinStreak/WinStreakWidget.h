#pragma once

#include "Game/LiveOps/Events/EventWidget.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::LiveOps::WinStreak {

class WinStreakWidget : public EventWidget {
public:
    explicit WinStreakWidget(Engine::Container& services)
        : EventWidget(services, services.Get<WinStreakService>(),
                      {Services::RewardsBuffer::RewardType::Keys, Services::RewardsBuffer::RewardOrigin::WinStreak}) {}

    Task<> HandleTapAsync() override;
    void SetLastState() override;

private:
    void Decorate(FeatureWidgetState& state) const override;
    std::optional<Fill> TakeFill() override;

    WinStreakService& m_streak = Get<WinStreakService>();
};

}
