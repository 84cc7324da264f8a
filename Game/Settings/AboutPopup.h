#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Content/Audio/ButtonFeedback.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/CloudSave/CloudSaveAnalyticsPlacementHolder.h"
#include "Game/Services/Player/Support/SupportSettings.h"
#include "Game/Settings/AddressView.h"
#include "Platform/Device/UrlOpener.h"

namespace Game::Settings {

struct IAboutPopupView : IAddressHost {
    Signal<> ClosePressed, PrivacySettingsPressed, PolicyPressed, TermsOfServicePressed;
};

class AboutPopupView : public AddressHostView<IAboutPopupView> {
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_privacySettings{this, "PrivacySettings", PrivacySettingsPressed, Blocked::DuringShow};
    Control<Button> m_policy{this, "Policy", PolicyPressed, Blocked::DuringShow};
    Control<Button> m_terms{this, "Terms", TermsOfServicePressed, Blocked::DuringShow};
};

class AboutViewPopupPresenter : public Presenter<IAboutPopupView> {
    using Presenter::Presenter;

    void Initialize() override {
        KeepWhileOpen(Services::CloudSave::EnterOverlay(Get(), Services::CloudSave::CloudSaveAnalyticsPlacement::About));
        On(View().ClosePressed, [this] {
            Track("close");
            return CloseAsync();
        });
        On(View().PrivacySettingsPressed, [this] {
            Track("privacy_settings");
            return Windows().ShowAsync(Resolve(WindowsNames::PrivacySettingsWindow));
        });
        On(View().TermsOfServicePressed, [this] { return OpenAsync("terms", m_addresses.termsOfService); });
        On(View().PolicyPressed, [this] { return OpenAsync("policy", m_addresses.privacyPolicy); });
        On(View().AddressCopied,
           [this](const std::string& address) { Get<Engine::Application>().window.SetClipboard(address); });
        m_analytics.SendPopupShowEvent({.placement = "settings", .screenName = "about_popup"});
    }

    Task<> OpenAsync(const char* action, std::string address) {
        Track(action);
        Get<Services::Audio::ButtonFeedback>().Play();
        // Waits until the button is drawn as released, because the browser will cover the game.
        co_await Get<Engine::Frame>().Frames(3);
        if (!Get<Platform::UrlOpener>().Open(address)) View().ShowAddress(address);
    }

    void Track(const char* action) {
        m_analytics.SendPopupActionEvent({.placement = "settings", .screenName = "about_popup", .action = action});
    }

    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    const Services::Support::SupportSettings m_addresses = Services::Support::ReadSupportSettings();
};

}
