#pragma once

#include "Game/Services/Interface/LiveOps/ICascadeEventService.h"
#include "Game/Session/MainFlow.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Session::FeaturePopups {

class CascadeEventsMainFlowPopup : public IFeatureMainFlowPopup, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    std::string_view Id() const override { return "cascade-events"; }
    StartupPopupCategory Category() const override { return StartupPopupCategory::Feature; }
    Engine::Task<bool> NeedShowAsync() override;
    Engine::Task<PopupShowResult> ShowAsync() override;

private:
    using Decision = Services::LiveOps::CascadeEventFlowDecision;

    bool HasDecision(Decision decision) const;
    Engine::Task<bool> IsLevelInProgress();
    Engine::Task<> UnlockBar();
    Engine::Task<> ShowRewards();
    Engine::Task<> BeginNextEvent();
    Engine::Task<PopupShowResult> ShowEntryPopup();

    static constexpr double UnlockBarAnimationDuration = 1.4;
    // The steps that are due, as flags.
    Decision m_flowDecision = Decision::None;
};

}
