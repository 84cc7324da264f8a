#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Input/VibrationService.h"

namespace Game::Notices {

struct INoInternetPopupView : IContract {
    Signal<> RetryPressed, ClosePressed;
    virtual void SetAsServerUnavailable() = 0;
    virtual void SetAsNoVideo() = 0;
    virtual void SetAsDeletionPending() = 0;
    virtual void SetManualCloseAvailable(bool isAvailable) = 0;
};

class NoInternetPopupView : public GameAnimatedWindowView, public INoInternetPopupView {
public:
    // The back button must not close the popup, because the caller would not be notified.
    NoInternetPopupView() { ignoreBackButton = true; }

private:
    void SetAsServerUnavailable() override { m_text->SetTextByKey("NoInternet/Server"); }
    void SetAsNoVideo() override { Show("NoInternet/NoVideoTitle", "NoInternet/NoVideo", "television"); }
    void SetAsDeletionPending() override { Show("NoInternet/DeletionTitle", "NoInternet/Deletion", "bin"); }
    void Show(const char* title, const char* text, const char* icon) {
        m_title->SetTextByKey(title);
        m_text->SetTextByKey(text);
        m_signal->SetActive(false);
        m_icon->Owner().SetActive(true);
        m_icon->SetSprite(icon);
    }
    void SetManualCloseAvailable(bool isAvailable) override { m_close->Owner().SetActive(isAvailable); }

    Control<Button> m_retry{this, "Retry", RetryPressed, Blocked::DuringShow};
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Label> m_title{this, "Ribbon"};
    Control<Label> m_text{this, "Text"};
    Control<Object> m_signal{this, "Signal"};
    Control<Image> m_icon{this, "Icon"};
};

// Open this popup with NoInternetPopupService. The caller decides what the buttons do, and closes the popup.
class NoInternetPopupPresenter : public Presenter<INoInternetPopupView, NoInternetPopupPayload> {
    using Presenter::Presenter;

    void Initialize() override {
        On(View().RetryPressed, [this] {
            if (const auto retry = Payload().onRetry) retry();
        });
        On(View().ClosePressed, [this] {
            if (const auto close = Payload().onClose) close();
        });
        const std::string& placement = Payload().placement;
        if (placement != "contact_us" && placement != "shop") {
            KeepWhileOpen(Get<Services::TopBar::CoinsButtonStateService>().PushSuppression());
        }
        if (Payload().showAsServerUnavailable) View().SetAsServerUnavailable();
        if (Payload().showAsNoVideo) View().SetAsNoVideo();
        if (Payload().showAsDeletionPending) View().SetAsDeletionPending();
        View().SetManualCloseAvailable(Payload().onClose != nullptr);
        const char* screen = Payload().showAsServerUnavailable ? "server_connection_lost" : "connection_lost";
        Get<Services::Analytics::GameplayScreenAnalytics>().SendPopupShowEvent(
            {.placement = placement, .screenName = screen});
        Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::Failure);
    }
};

}
