#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Content/Audio/ButtonFeedback.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Support/SupportSettings.h"
#include "Platform/Device/UrlOpener.h"

namespace Game::Notices {

struct IUpdatePopupView : IContract {
    Signal<> ClosePressed, UpdatePressed;
    virtual void EnableCloseButton(bool isEnabled) = 0;
};

class UpdatePopupView : public GameAnimatedWindowView, public IUpdatePopupView {
    void EnableCloseButton(bool isEnabled) override {
        m_later->Owner().SetActive(isEnabled);
        ignoreBackButton = !isEnabled;
        m_text->SetTextByKey(isEnabled ? "Update/Text" : "Update/Needed");
    }

    Control<Button> m_later{this, "Later", ClosePressed, Blocked::DuringShow};
    Control<Button> m_update{this, "Update", UpdatePressed, Blocked::DuringShow};
    Control<Label> m_text{this, "Text"};
};

// If the update is required, the button "Later" is hidden, and the popup stays open after "Update". Otherwise, the
// caller closes it after the player's answer.
class UpdatePopupPresenter : public Presenter<IUpdatePopupView, UpdatePopupPayload> {
    using Presenter::Presenter;

    void Initialize() override {
        On(View().ClosePressed, [this] {
            Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::RigidImpact);
            Track("close");
            Payload().awaiter.SetValue(true);
        });
        On(View().UpdatePressed, [this] { return UpdateAsync(); });
        View().EnableCloseButton(!Payload().isForceUpdate);
        Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::Success);
        m_analytics.SendPopupShowEvent({.placement = Payload().placement, .screenName = ScreenName()});
    }

    Task<> UpdateAsync() {
        Get<Services::Audio::ButtonFeedback>().Play();
        Track("update");
        if (!Payload().isForceUpdate) Payload().awaiter.SetValue(true);
        // Lets the button react visibly before the store covers the screen.
        co_await Get<Engine::Frame>().Frames(3);
        Get<Platform::UrlOpener>().Open(Services::Support::ReadSupportSettings().storePage);
    }

    const char* ScreenName() const { return Payload().isForceUpdate ? "forced_update" : "soft_update"; }
    void Track(const char* action) {
        m_analytics.SendPopupActionEvent({.placement = Payload().placement, .screenName = ScreenName(), .action = action});
    }

    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
};

}
