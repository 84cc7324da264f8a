#pragma once

#include "Game/LiveOps/WinStreak/WinStreakService.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::WinStreak {

struct IWinStreakInfoPopup : IContract {
    Signal<> ScreenTapped;
};

class WinStreakInfoPopupView : public AnimatedWindowView, public IWinStreakInfoPopup {
    Control<Button> m_screen{this, "Screen", ScreenTapped, Blocked::DuringShow};
};

class WinStreakInfoPopupPresenter : public Presenter<IWinStreakInfoPopup, WinStreakInfoPopupPayload> {
    using Presenter::Presenter;
    void Initialize() override {
        Get<Services::LoadingScreen::LoadingScreenService>().ForceRelease();
        KeepWhileOpen(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::WinStreakInfoPopup));
        On(View().ScreenTapped, [this] { return CloseAsync(); });
        Get<WinStreakService>().MarkInfoPopupShown();
        const bool isAfterWin = Payload().source == WinStreakInfoPopupSource::WinScreen;
        Get<Services::Analytics::GameplayScreenAnalytics>().SendPopupShowEvent(
            {.placement = isAfterWin ? "win" : "main",
             .screenName = Services::Analytics::ScreenAnalyticsKeys::WinStreakTutor});
        Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::Success);
    }
};

}
