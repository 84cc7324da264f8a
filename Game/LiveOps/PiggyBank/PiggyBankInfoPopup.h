#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::PiggyBank {

struct IPiggyBankInfoPopup : IContract {
    Signal<> ScreenTapped;
};

class PiggyBankInfoPopupView : public AnimatedWindowView, public IPiggyBankInfoPopup {
    Control<Button> m_screen{this, "Screen", ScreenTapped, Blocked::DuringShow};
};

class PiggyBankInfoPopupPresenter : public Presenter<IPiggyBankInfoPopup, PiggyBankInfoPopupPayload> {
    using Presenter::Presenter;
    void Initialize() override {
        Get<Services::LoadingScreen::LoadingScreenService>().ForceRelease();
        On(View().ScreenTapped, [this] { Payload().awaiter.SetValue(); });
        Get<Services::Analytics::GameplayScreenAnalytics>().SendPopupShowEvent(
            {.placement = Payload().placement, .screenName = Services::Analytics::ScreenAnalyticsKeys::PiggyBankTutorial});
        Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::Success);
    }
};

}
