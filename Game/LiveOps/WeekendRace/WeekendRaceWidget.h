#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/Events/EventWidget.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceSystem.h"

namespace Game::LiveOps::WeekendRace {

class WeekendRaceWidget : public EventWidget {
public:
    explicit WeekendRaceWidget(Engine::Container& services) : EventWidget(services, services.Get<WeekendRaceSystem>()) {}

    Task<> HandleTapAsync() override;

private:
    bool IsShown() const override;
    void Decorate(FeatureWidgetState& state) const override;

    WeekendRaceSystem& m_race = Get<WeekendRaceSystem>();
    Engine::Subscription m_raceChanged = m_race.RaceChanged.Subscribe([this] { RefreshWidget(); });
    Engine::ServiceTasks m_windows{Services()};
};

}
