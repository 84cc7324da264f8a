#pragma once

#include "Game/LiveOps/Events/EventWidget.h"
#include "Game/LiveOps/LavaQuest/LavaQuestService.h"

namespace Game::LiveOps::LavaQuest {

class LavaQuestWidget : public EventWidget {
public:
    explicit LavaQuestWidget(Engine::Container& services) : EventWidget(services, services.Get<LavaQuestService>()) {}

    Task<> HandleTapAsync() override;

private:
    bool IsShown() const override;
    void Decorate(FeatureWidgetState& state) const override;

    LavaQuestService& m_quest = Get();
};

}
