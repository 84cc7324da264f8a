#pragma once

#include "Game/Services/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Windows/Window.h"
#include "Modules/Input/VibrationService.h"

namespace Game::Notices {

struct INoInternetPopupView : IContract {
    Signal<> RetryPressed, ClosePressed;
    virtual void SetAsServerUnavailable() = 0;
    virtual void SetManualCloseAvailable(bool isAvailable) = 0;
};

class NoInternetPopupView : public GameAnimatedWindowView, public INoInternetPopupView {
public:
    // Whoever has opened it must hear of its end.
    NoInternetPopupView() { ignoreBackButton = true; }

private:
    void SetAsServerUnavailable() override { m_text->Say("NoInternet/Server"); }
    void SetManualCloseAvailable(bool isAvailable) override { m_close->Owner().SetActive(isAvailable); }

    Control<Button> m_retry{this, "Retry", RetryPressed, Blocked::DuringShow};
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Label> m_text{this, "Text"};
};

// Says that the network, or the game's server, cannot be reached. Whoever opens it, with NoInternetPopupService, decides what
// the buttons do, and closes it.
class NoInternetPopupPresenter : public Presenter<INoInternetPopupView, NoInternetPopupPayload> {
    using Presenter::Presenter;

    void Initialize() override {
        On(View().RetryPressed, [this] {
            if (const auto retry = Payload().onRetry) retry();
        });
        On(View().ClosePressed, [this] {
            if (const auto close = Payload().onClose) close();
        });
        if (Payload().showAsServerUnavailable) View().SetAsServerUnavailable();
        View().SetManualCloseAvailable(Payload().onClose != nullptr);
        const char* screen = Payload().showAsServerUnavailable ? "server_connection_lost" : "connection_lost";
        Get<Services::Analytics::GameplayScreenAnalytics>().SendPopupShowEvent(
            {.placement = Payload().placement, .screenName = screen});
        Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::Failure);
    }
};

}
