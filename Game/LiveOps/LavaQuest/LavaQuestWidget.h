#pragma once

#include "Game/LiveOps/Events/EventWidget.h"
#include "Game/LiveOps/LavaQuest/LavaQuestService.h"

namespace Game::LiveOps::LavaQuest {

// The button of the event on the main screen. While the player must wait for the next run, the button counts down to
// that run instead of the end of the event.
class LavaQuestWidget : public EventWidget {
public:
    explicit LavaQuestWidget(Engine::Container& services) : EventWidget(services, services.Get<LavaQuestService>()) {}

    Task<> HandleTapAsync() override;

private:
    // While the server's time is unknown, the button is only shown during a run or if there is a prize to claim.
    bool IsShown() const override;
    void Decorate(FeatureWidgetState& state) const override;

    LavaQuestService& m_quest = Get();
};

}
