#pragma once

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/LiveOps/Events/EventWidget.h"

namespace Game::LiveOps::EndlessTreasure {

class EndlessTreasureWidget : public EventWidget {
public:
    explicit EndlessTreasureWidget(Engine::Container& services)
        : EventWidget(services, services.Get<EndlessTreasureService>()) {}
    Task<> HandleTapAsync() override { return m_treasure.TryShowPopupAsync("widget"); }

private:
    bool IsShown() const override { return m_treasure.IsRunning() && !m_treasure.GetPopupState().isCompleted; }
    void Decorate(FeatureWidgetState& state) const override { state.progress01 = m_treasure.GetPopupState().Fill(); }

    EndlessTreasureService& m_treasure = Get();
};

}
