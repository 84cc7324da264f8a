#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/Events/EventWidget.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceSystem.h"

namespace Game::LiveOps::WeekendRace {

// The button of the event on the main screen. It invites the player to a race. During a race, it shows the player's
// place.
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
