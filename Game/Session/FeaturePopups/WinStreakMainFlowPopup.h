#pragma once

#include "Game/Session/MainFlow.h"

namespace Game::Session::FeaturePopups {

class WinStreakMainFlowPopup : public IFeatureMainFlowPopup, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    std::string_view Id() const override { return "win-streak"; }
    StartupPopupCategory Category() const override { return StartupPopupCategory::Feature; }
    Engine::Task<bool> NeedShowAsync() override;
    Engine::Task<PopupShowResult> ShowAsync() override;

private:
    Engine::Task<PopupShowResult> ShowMainScreen();

    bool m_needShowInfoPopup = false;
    bool m_needShowMainScreen = false;
};

}
