#pragma once

#include "Game/Services/Interface/Windows/Window.h"

namespace Game::LiveOps::WeekendRace {

struct IWeekendRaceTutorial : IContract {
    Signal<> ContinuePressed;
};

class WeekendRaceTutorialView : public AnimatedWindowView, public IWeekendRaceTutorial {
    Control<Button> m_continue{this, "Screen", ContinuePressed, Blocked::DuringShow};
};

class WeekendRaceTutorialPresenter : public Presenter<IWeekendRaceTutorial, WeekendRaceTutorialPayload> {
    using Presenter::Presenter;
    void Initialize() override {
        On(View().ContinuePressed, [this] { return CloseAsync(); });
    }
};

}
