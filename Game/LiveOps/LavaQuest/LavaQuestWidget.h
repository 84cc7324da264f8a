#pragma once

#include "Game/LiveOps/Events/EventWidget.h"
#include "Game/LiveOps/LavaQuest/LavaQuestService.h"

namespace Game::LiveOps::LavaQuest {

// The volcano on the main screen. It sleeps while the player has to wait, and counts down to its awakening.
class LavaQuestWidget : public EventWidget {
public:
    explicit LavaQuestWidget(Engine::Container& services) : EventWidget(services, services.Get<LavaQuestService>()) {}

    Task<> HandleTapAsync() override;

private:
    // Without a known time one can only go on with what has begun.
    bool IsShown() const override;
    void Decorate(FeatureWidgetState& state) const override;

    LavaQuestService& m_quest = Get();
};

}
