#pragma once

#include "Game/Services/Windows/Window.h"

namespace Game::Settings {

struct ChangeLocaleQuestion : ChangeLocaleConfirmPopupPayload {
    std::string localeCode;  // of the language that is wanted
};

struct IChangeLocaleConfirmPopupView : IContract {
    Signal<> ClosePressed, ApplyPressed;
    // Their names.
    virtual void SetLanguages(const std::string& now, const std::string& wanted) = 0;
};

class ChangeLocaleConfirmPopupView : public GameAnimatedWindowView, public IChangeLocaleConfirmPopupView {
    void SetLanguages(const std::string& now, const std::string& wanted) override {
        m_question->Say("ChangeLocale/Question", {now, wanted});
    }

    Control<Label> m_question{this, "Text"};
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_apply{this, "Apply", ApplyPressed, Blocked::DuringShow};
};

// Asks whether the game may change its language.
class ChangeLocaleConfirmPopupPresenter : public Presenter<IChangeLocaleConfirmPopupView, ChangeLocaleQuestion> {
    using Presenter::Presenter;

    void Initialize() override {
        const auto& texts = Get<Engine::Texts>();
        View().SetLanguages(texts.Say("Languages/" + texts.Locale()), texts.Say("Languages/" + Payload().localeCode));
        On(View().ClosePressed, [this] { return SayAsync(false); });
        On(View().ApplyPressed, [this] { return SayAsync(true); });
    }

    Task<> SayAsync(bool isYes) {
        Payload().completionSource.SetValue(isYes);
        return CloseAsync();
    }
};

}
