#pragma once

#include "Game/Services/Windows/Window.h"

namespace Game::Settings {

struct IChangeLocaleConfirmPopupView : IContract {
    Signal<> ClosePressed, ApplyPressed;
};

class ChangeLocaleConfirmPopupView : public GameAnimatedWindowView, public IChangeLocaleConfirmPopupView {
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_apply{this, "Apply", ApplyPressed, Blocked::DuringShow};
};

// Asks whether the game may change its language.
class ChangeLocaleConfirmPopupPresenter : public Presenter<IChangeLocaleConfirmPopupView, ChangeLocaleConfirmPopupPayload> {
    using Presenter::Presenter;

    void Initialize() override {
        On(View().ClosePressed, [this] { return SayAsync(false); });
        On(View().ApplyPressed, [this] { return SayAsync(true); });
    }

    Task<> SayAsync(bool isYes) {
        Payload().completionSource.SetValue(isYes);
        return CloseAsync();
    }
};

}
