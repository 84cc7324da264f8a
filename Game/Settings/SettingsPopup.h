#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Content/Audio/ButtonFeedback.h"
#include "Game/Services/Content/Audio/IAudioService.h"
#include "Game/Services/Content/Localization/IChangeLocaleService.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/Content.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetPopupService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Interface/Windows/Contracts/CoreWindows.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/CloudSave/CloudSaveAnalyticsPlacementHolder.h"
#include "Game/Services/Player/Login/ISocialSignIn.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"
#include "Platform/Device/Device.h"

namespace Game::Settings {

using Services::Login::AuthAdapterId;

struct IMainSettingsView : ISettingsPopupView {
    Signal<> AboutPressed, LanguagePressed, ContactUsPressed, RestorePressed;
    Signal<bool> SoundStateChanged, MusicStateChanged;
    Signal<AuthAdapterId> SignInPressed;
    virtual void SetSoundState(bool isOn) = 0;
    virtual void SetMusicState(bool isOn) = 0;
    virtual void SetRestoreState(bool isWanted) = 0;
    virtual void SetLanguageState(bool isVisible, const std::string& localeCode) = 0;
    virtual void SetContactUsState(bool isVisible) = 0;
    virtual void SetVibrationsOptionVisibility(bool isVisible) = 0;
    virtual void SetSignInMethods(const std::vector<AuthAdapterId>& ways) = 0;
    virtual void SetSignedInWith(const std::optional<AuthAdapterId>& way) = 0;
};

struct SignInButtonView : BaseView {
    Signal<> Clicked;
    void SetName(const std::string& name) { m_name->SetText(name); }

private:
    Control<Button> m_button{this, "", Clicked};
    Control<Label> m_name{this, ""};
};

class SettingsPopupView : public GameAnimatedWindowView, public IMainSettingsView {
    void SetData(const std::string& version, bool isVibrationEnabled) override {
        m_version->SetText("v" + version);
        m_vibration->SetSilently(isVibrationEnabled);
    }
    void SetSoundState(bool isOn) override { m_sound->SetSilently(isOn); }
    void SetMusicState(bool isOn) override { m_music->SetSilently(isOn); }
    // The row stays hidden: purchases are restored automatically.
    void SetRestoreState(bool) override { m_restoreWay->SetActive(false); }
    void SetLanguageState(bool isVisible, const std::string& localeCode) override {
        m_languageWay->SetActive(isVisible);
        m_languageName->SetTextByKey("Languages/" + localeCode);
    }
    void SetContactUsState(bool isVisible) override { m_contactUsWay->SetActive(isVisible); }
    void SetVibrationsOptionVisibility(bool isVisible) override { m_vibrationTile->SetActive(isVisible); }
    void SetSignInMethods(const std::vector<AuthAdapterId>& ways) override {
        m_progress->SetActive(!ways.empty());
        for (const AuthAdapterId& way : ways) {
            auto& button = Add<SignInButtonView>(*m_signInMethods, "Settings/SignInButton");
            button.SetName(NameOf(way));
            On(button.Clicked, [this, way] { SignInPressed.Fire(way); });
        }
    }
    void SetSignedInWith(const std::optional<AuthAdapterId>& way) override {
        m_progressOffer->SetActive(!way);
        m_progressSaved->SetActive(way.has_value());
        if (way) m_savedWith->SetTextByKey("Settings/SavedWith", {NameOf(*way)});
    }

    static std::string NameOf(const AuthAdapterId& way) {
        using namespace Velmora::Login;
        return way == GoogleAdapterId ? "Google" : way == AppleAdapterId ? "Apple" : "Facebook";
    }

    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_about{this, "About", AboutPressed};
    Control<Button> m_language{this, "Language", LanguagePressed};
    Control<Button> m_contactUs{this, "ContactUs", ContactUsPressed};
    Control<Button> m_restore{this, "Restore", RestorePressed};
    Control<Toggle> m_sound{this, "Sound/Toggle", SoundStateChanged};
    Control<Toggle> m_music{this, "Music/Toggle", MusicStateChanged};
    Control<Toggle> m_vibration{this, "Vibration/Toggle", VibrationStateChanged};
    Control<Label> m_version{this, "Version"};
    Control<Label> m_languageName{this, "Language/Text"};
    Control<Object> m_languageWay{this, "Language"};
    Control<Object> m_contactUsWay{this, "ContactUs"};
    Control<Object> m_restoreWay{this, "Restore"};
    Control<Object> m_vibrationTile{this, "Vibration"};
    Control<Object> m_progress{this, "Progress"};
    Control<Object> m_progressOffer{this, "Progress/Offer"};
    Control<Object> m_signInMethods{this, "Progress/Offer/Ways"};
    Control<Object> m_progressSaved{this, "Progress/Saved"};
    Control<Label> m_savedWith{this, "Progress/Saved/Text"};
};

class SettingsPopupPresenter : public Presenter<IMainSettingsView> {
    using Presenter::Presenter;

    void Initialize() override {
        View().SetData(m_device.applicationVersion, m_user.Data<Services::Saves::UserSettingsData>().vibrationEnabled);
        View().SetSoundState(m_audio.IsSoundEnabled());
        View().SetMusicState(m_audio.IsMusicEnabled());
        View().SetRestoreState(m_shopConfig.enable);
        ShowLanguage();
        View().SetContactUsState(m_application.contactUsEnabled);
        View().SetVibrationsOptionVisibility(m_device.isVibrationSupported);
        View().SetSignInMethods(m_signIn.GetSignInMethods());
        View().SetSignedInWith(m_signIn.SignedInWith());

        m_analytics.SendScreenShowEvent("main", "settings");
        KeepWhileOpen(Services::CloudSave::EnterOverlay(Get(), Services::CloudSave::CloudSaveAnalyticsPlacement::Settings));
        On(View().ClosePressed, [this] {
            TrackAction("close");
            m_feedback.Play();
            return CloseAsync();
        });
        // Changes the state before the click sound, so that switching sounds off is silent.
        On(View().SoundStateChanged, [this](bool isOn) {
            TrackAction("sound");
            m_audio.ChangeSoundState(isOn);
            m_feedback.Play();
        });
        On(View().MusicStateChanged, [this](bool isOn) {
            TrackAction("music");
            m_audio.ChangeMusicState(isOn);
            m_feedback.Play();
            // If the music was off when the game started, it is not playing yet.
            if (isOn)
                Get<Services::Audio::AudioSourceManager>().PlayMusic(Services::Audio::AudioClipType::MainBackgroundMusic);
        });
        On(View().VibrationStateChanged, [this](bool isOn) {
            TrackAction("vibration");
            m_vibration.SetEnabled(isOn);
            m_user.Data<Services::Saves::UserSettingsData>().vibrationEnabled = isOn;
            m_user.SavePlayerData();
            m_feedback.Play();
        });
        On(View().AboutPressed, [this] { return Windows().ShowAsync(Resolve(GameWindowsNames::AboutPopupView)); });
        On(View().LanguagePressed, [this] { return Windows().ShowAsync(Resolve(GameWindowsNames::ChangeLocalePopup)); });
        On(View().ContactUsPressed, [this] {
            return Windows().ShowAsync(Resolve(GameWindowsNames::ContactUs), ContactUsPayload{.placement = "about_popup"});
        });
        On(View().SignInPressed, [this](AuthAdapterId way) { return SignInAsync(std::move(way)); });
        On(View().RestorePressed, [this] { return RestorePurchasesAsync(); });
        On(Get<Services::Purchases::IIAPPurchasesNotifier>().FiredTransactionRestored,
           [this](bool, Services::Purchases::RestoreResult result) { return ShowRestoreResultAsync(result); });
    }

    Task<> SignInAsync(AuthAdapterId way) {
        m_feedback.Play();
        co_await m_signIn.SignInWithSocialAsync(std::move(way), {});
        View().SetSignedInWith(m_signIn.SignedInWith());
    }

    Task<> RestorePurchasesAsync() {
        if (std::exchange(m_isRestoring, true)) co_return;
        const Engine::DisposableAction over([this] { m_isRestoring = false; });
        Get<Services::ShopAnalytics::IShopAnalyticsService>().TrackRestoreClicked();
        m_feedback.Play();
        auto& spinner = Get<Services::Popups::LoaderWithSpinnerPopupService>();
        co_await spinner.ShowAsync();
        Get<Services::Analytics::LoadingScreenAnalytics>().SendLoadingScreenShowEvent(
            Services::Analytics::LoadingScreenPlacementKeys::RestorePurchase);
        auto restoring = Get<Services::Purchases::IPurchaseOrchestrator>().Restore();
        co_await restoring.Settled();
        co_await spinner.CloseAsync();
    }

    Task<> ShowRestoreResultAsync(Services::Purchases::RestoreResult result) {
        using enum Services::Purchases::RestoreResult;
        if (result == RestoreFailedServerTimeout) {
            auto& popup = Get<Services::InternetReachability::INoInternetPopupService>();
            co_await popup.ShowAsync({.onRetry = [this, &popup] { Run(popup.CloseAsync()); },
                                      .showAsServerUnavailable = true,
                                      .placement = "restore_process"});
        } else if (result == RestoreSuccess || result == RestoreSuccessAlreadyRestored) {
            const bool isNew = result == RestoreSuccess;
            const std::string text = co_await Get<Services::Localization::ILocalizationManager>().GetLocalizedStringAsync(
                isNew ? "BubbleBanner/RestoreSuccess" : "BubbleBanner/RestoreAlreadyRestored");
            const auto bubble = Resolve(GameWindowsNames::BubbleBanner);
            if (Windows().IsRecorded(bubble)) co_await Windows().CloseAsync(bubble);  // the bubble of the last attempt
            co_await Windows().ShowAsync(bubble, BubbleBannerPayload{.description = text, .shouldShowCheckmark = isNew});
        } else {
            co_await Windows().ShowAsync(Resolve(GameWindowsNames::SomethingWentWrongPopup));
        }
    }

    // Called when a window above this one closes. That window may have changed the language.
    void Activate() override { ShowLanguage(); }
    void ShowLanguage() {
        // No language is offered to players who have won all levels. Their list would be empty.
        const bool hasLanguages = m_availableLocales.changeLocale && !m_locales.GetAvailableCodesForChange().empty();
        View().SetLanguageState(hasLanguages, m_locales.SelectedLocaleCode());
    }

    void TrackAction(const std::string& action) { m_analytics.SendScreenActionEvent("main", "settings", action); }

    bool m_isRestoring = false;
    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    const Platform::Device& m_device = Get();
    const Services::Configuration::ShopConfig& m_shopConfig = Get();
    const Services::Configuration::AvailableLocales& m_availableLocales = Get();
    const Services::Configuration::ApplicationConfig& m_application = Get();
    Services::Saves::UserDataService& m_user = Get();
    Services::Audio::IAudioService& m_audio = Get();
    Services::Audio::ButtonFeedback& m_feedback = Get();
    Velmora::Input::IVibrationService& m_vibration = Get();
    Services::Localization::ILocaleCodesProvider& m_locales = Get();
    Services::Login::ISocialSignIn& m_signIn = Get();
};

}
