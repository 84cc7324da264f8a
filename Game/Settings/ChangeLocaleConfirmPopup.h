#pragma once

#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Settings {

struct ChangeLocaleQuestion : ChangeLocaleConfirmPopupPayload {
    std::string localeCode = "en";
    bool isLevelLost = true;  // an unfinished level begins anew in the other language
};

struct IChangeLocaleConfirmPopupView : IContract {
    Signal<> ClosePressed, ApplyPressed;
    virtual void SetLanguage(const std::string& name, bool isLevelLost) = 0;
};

class ChangeLocaleConfirmPopupView : public GameAnimatedWindowView, public IChangeLocaleConfirmPopupView {
    void SetLanguage(const std::string& name, bool isLevelLost) override {
        m_question->SetTextByKey(isLevelLost ? "ChangeLocale/Question" : "ChangeLocale/ShortQuestion", {name});
    }

    Control<Label> m_question{this, "Text"};
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_apply{this, "Apply", ApplyPressed, Blocked::DuringShow};
};

class ChangeLocaleConfirmPopupPresenter : public Presenter<IChangeLocaleConfirmPopupView, ChangeLocaleQuestion> {
    using Presenter::Presenter;

    void Initialize() override {
        View().SetLanguage(Get<Engine::Texts>().Get("ChangeLocale/" + Payload().localeCode), Payload().isLevelLost);
        On(View().ClosePressed, [this] { return AnswerAsync(false); });
        On(View().ApplyPressed, [this] { return AnswerAsync(true); });
    }

    Task<> AnswerAsync(bool isYes) {
        // The answer changes the language. The popup closes first, so that the player does not see its texts change.
        auto answer = Payload().completionSource;
        co_await CloseAsync();
        answer.SetValue(isYes);
    }
};

}
