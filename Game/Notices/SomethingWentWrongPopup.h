#pragma once

#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Notices {

struct ISomethingWentWrongPopupView : IContract {
    Signal<> OkPressed;
};

class SomethingWentWrongPopupView : public GameAnimatedWindowView, public ISomethingWentWrongPopupView {
    Control<Button> m_ok{this, "Ok", OkPressed, Blocked::DuringShow};
};

class SomethingWentWrongPopupPresenter : public Presenter<ISomethingWentWrongPopupView> {
    using Presenter::Presenter;
    void Initialize() override {
        On(View().OkPressed, [this] { return CloseAsync(); });
    }
};

}
