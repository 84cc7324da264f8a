#pragma once

#include "Game/Session/MainFlow.h"

namespace Game::Session::FeaturePopups {

// Explains the win streak to players who have not seen the explanation yet. Also opens the win streak's screen when
// there are rewards to claim, or when the player has asked for it on the win screen.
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
