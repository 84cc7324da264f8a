#pragma once

#include "Game/LiveOps/DailyRewards/DailyRewardsService.h"
#include "Game/LiveOps/WidgetStatePublisher.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"

namespace Game::LiveOps::DailyRewards {

class DailyRewardsWidget : public WidgetStatePublisher, public Services::Widgets::IFeatureWidgetTapAction {
public:
    explicit DailyRewardsWidget(Engine::Container& services)
        : WidgetStatePublisher(services, Services::LiveOps::FeatureIds::DailyRewards),
          m_changed(m_days.Changed.Subscribe([this] { RefreshWidget(); })),
          m_midnight(Get<Services::Time::TimerHandler>().AddTimer({.periodicCallback = [this](double) {
              if (Get<DailyRewardsTimeSource>().CurrentRewardDate() != m_shownDate) RefreshWidget();
          }})) {}

    std::string_view FeatureId() const override { return WidgetStatePublisher::FeatureId(); }
    Task<> HandleTapAsync() override { return m_days.ShowDailyRewardsPopupAsync("widget"); }

private:
    std::optional<FeatureWidgetState> PrepareState() override {
        m_shownDate = Get<DailyRewardsTimeSource>().CurrentRewardDate();
        if (!m_days.IsOpen()) return std::nullopt;
        FeatureWidgetState state;
        state.hasNotification = m_days.HasUnclaimedRewards();
        return state;
    }

    DailyRewardsService& m_days = Get();
    std::optional<RewardDate> m_shownDate;
    Engine::Subscription m_changed;
    Services::Time::Timer m_midnight;
};

}
