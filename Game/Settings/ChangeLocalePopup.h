#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Content/Audio/ButtonFeedback.h"
#include "Game/Services/Content/Localization/IChangeLocaleService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Economy/LevelRefund.h"
#include "Game/Settings/ChangeLocaleConfirmPopup.h"

namespace Game::Settings {

struct IChangeLocalePopupView : IContract {
    Signal<> ClosePressed;
    Signal<const std::string&> ChangeLocaleRequest;
    // The first code is the current language.
    virtual void ConstructView(const std::vector<std::string>& localeCodes) = 0;
};

struct LanguageButtonView : BaseView {
    Signal<> Clicked;
    void Init(const std::string& localeCode, bool isSelected) {
        m_label->SetTextByKey("Languages/" + localeCode);
        m_checkmark->SetActive(isSelected);
    }

private:
    Control<Button> m_button{this, "", Clicked};
    Control<Label> m_label{this, "Name"};
    Control<Object> m_checkmark{this, "Checkmark"};
};

class ChangeLocalePopupView : public GameAnimatedWindowView, public IChangeLocalePopupView {
    void PreInitialize() override { BlockDuringShow(ChangeLocaleRequest); }
    void ConstructView(const std::vector<std::string>& localeCodes) override {
        constexpr float Around = 168, Row = 146;
        m_panel->size.y = std::min(m_panel->size.y, Around + Row * static_cast<float>(localeCodes.size()));
        for (const std::string& code : localeCodes) {
            auto& button = Add<LanguageButtonView>(*m_list, "Settings/LanguageButton");
            button.Init(code, code == localeCodes.front());
            On(button.Clicked, [this, code] { ChangeLocaleRequest.Fire(code); });
        }
    }

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Engine::Area> m_panel{this, "Panel"};
    Control<Object> m_list{this, "Languages/Content"};
};

class ChangeLocalePopupPresenter : public Presenter<IChangeLocalePopupView> {
    using Presenter::Presenter;

    void Initialize() override {
        m_analytics.SendScreenShowEvent("settings", "language");
        On(View().ClosePressed, [this] {
            TrackAction("close");
            return CloseAsync();
        });
        On(View().ChangeLocaleRequest, [this](std::string code) { return ChangeLocaleAsync(std::move(code)); });
        View().ConstructView(m_locales.GetAvailableCodesForChange());
    }

    Task<> ChangeLocaleAsync(std::string code) {
        if (code == m_locales.SelectedLocaleCode()) co_return;
        m_feedback.Play();
        TrackAction(code);
        TaskSource<bool> confirmed;
        co_await Windows().ShowAsync(Resolve(GameWindowsNames::ChangeLocaleConfirmPopup),
                                     ChangeLocaleQuestion{{confirmed}, code, m_level.HasUnfinishedLevel()});
        if (!co_await confirmed.Wait()) co_return;
        if (!co_await m_changeLocale.TryApplyLocaleAsync(code)) co_return;
        TrackAction("apply");
        co_await CloseAsync();
    }

    void TrackAction(const std::string& action) { m_analytics.SendScreenActionEvent("settings", "language", action); }

    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    Services::Audio::ButtonFeedback& m_feedback = Get();
    Services::Localization::ILocaleCodesProvider& m_locales = Get();
    Services::Localization::IChangeLocaleService& m_changeLocale = Get();
    Services::Economy::LevelRefund& m_level = Get();
};

}
