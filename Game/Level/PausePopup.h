#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Content/Audio/ButtonFeedback.h"
#include "Game/Services/Content/Audio/IAudioService.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Boosters/StarterBoosterService.h"
#include "Game/Services/Player/Revive/IReviveProgressLossBuilder.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Session/LevelFailedPopupService.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Platform/Device/Device.h"

namespace Game::Level {

struct IAdvancedPauseView : IPausePopupView {
    Signal<bool> SoundStateChanged, MusicStateChanged;
    Signal<> ContactUsPressed;
    virtual void SetSoundState(bool isOn) = 0;
    virtual void SetMusicState(bool isOn) = 0;
    virtual void SetContactUsState(bool isVisible) = 0;
    virtual void SetVibrationsOptionVisibility(bool isVisible) = 0;
};

class PausePopupView : public GameAnimatedWindowView, public IAdvancedPauseView {
    void SetData(const std::string&, bool isVibrationEnabled) override { m_vibration->SetSilently(isVibrationEnabled); }
    void SetSoundState(bool isOn) override { m_sound->SetSilently(isOn); }
    void SetMusicState(bool isOn) override { m_music->SetSilently(isOn); }
    void SetContactUsState(bool isVisible) override { m_contactUsWay->SetActive(isVisible); }
    void SetVibrationsOptionVisibility(bool isVisible) override { m_vibrationRow->SetActive(isVisible); }

    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_keepPlaying{this, "KeepPlaying", ClosePressed};
    Control<Button> m_tryAgain{this, "TryAgain", TryAgainPressed};
    Control<Button> m_home{this, "Home", HomePressed};
    Control<Button> m_contactUs{this, "ContactUs", ContactUsPressed};
    Control<Toggle> m_sound{this, "Sound/Toggle", SoundStateChanged};
    Control<Toggle> m_music{this, "Music/Toggle", MusicStateChanged};
    Control<Toggle> m_vibration{this, "Vibration/Toggle", VibrationStateChanged};
    Control<Object> m_contactUsWay{this, "ContactUs"};
    Control<Object> m_vibrationRow{this, "Vibration"};
};

class PausePopupPresenter : public Presenter<IAdvancedPauseView> {
    using Presenter::Presenter;

    static constexpr const char* Source = "Pause";
    static constexpr const char* Placement = "gamescreen";
    static constexpr const char* ScreenName = "settings";

    void Initialize() override {
        ShowHood();
        const auto& settings = m_userData.Data<Services::Saves::UserSettingsData>();
        const auto& device = Get<Platform::Device>();
        View().SetData(device.applicationVersion, settings.vibrationEnabled);
        View().SetSoundState(settings.soundEnabled);
        View().SetMusicState(settings.musicEnabled);
        View().SetContactUsState(m_application.contactUsEnabled);
        View().SetVibrationsOptionVisibility(device.isVibrationSupported);
        KeepWhileOpen(Get<Services::TopBar::CoinsButtonStateService>().PushSuppression());
        KeepUntilGone(Get<Services::TopBar::HoodAccessService>().AccessFrom(WindowsNames::PauseWindow));

        On(View().ClosePressed, [this] { return OnClosePressed(); });
        On(View().TryAgainPressed, [this] { return OnTryAgainPressedAsync(); });
        On(View().HomePressed, [this] { return OnHomePressed(); });
        // These handlers apply the new state before the feedback sound, so that switching sounds off is silent.
        On(View().VibrationStateChanged, [this](bool isOn) {
            Get<Velmora::Input::IVibrationService>().SetEnabled(isOn);
            m_userData.Data<Services::Saves::UserSettingsData>().vibrationEnabled = isOn;
            m_userData.SavePlayerData();
            OnSwitched("vibration");
        });
        On(View().SoundStateChanged, [this](bool isOn) {
            m_audio.ChangeSoundState(isOn);
            OnSwitched("sound");
        });
        On(View().MusicStateChanged, [this](bool isOn) {
            m_audio.ChangeMusicState(isOn);
            OnSwitched("music");
        });
        On(View().ContactUsPressed, [this] {
            return Windows().ShowAsync(Resolve(GameWindowsNames::ContactUs), ContactUsPayload{.placement = "about_popup"});
        });
        m_analytics.SendScreenShowEvent(Placement, ScreenName);
    }

    void OnSwitched(const char* what) {
        m_analytics.SendScreenActionEvent(Placement, ScreenName, what);
        Get<Services::Audio::ButtonFeedback>().Play();
    }

    Task<> OnClosePressed() {
        Get<Services::Time::InactivityService>().Resume(Source);
        m_analytics.SendScreenActionEvent(Placement, ScreenName, "close");
        ShowHood();
        return CloseAsync();
    }

    Task<> OnHomePressed() {
        m_analytics.SendScreenActionEvent(Placement, ScreenName, "main");
        RequestInterstitial();
        co_await CloseAsync();
        RequestState(Services::Levels::GameplayState::Home);
    }

    Task<> OnTryAgainPressedAsync() {
        auto loss = Get<Services::Revive::IReviveProgressLossBuilder>().Build();
        m_analytics.SendScreenActionEvent(Placement, ScreenName, "restart");
        co_await CloseAsync();
        if (!loss.empty()) {
            co_await Windows().ShowAsync(
                Resolve(GameWindowsNames::AreYouSureGeneralPopup),
                AreYouSureGeneralPayload{std::move(loss), AreYouSureCallingSource::PauseMenu, /*cardsLeft=*/0});
        } else if (!Get<Session::StarterBoosterFailPopupService>().TryShowAsync({})) {
            RequestInterstitial();
            RequestState(Services::Levels::GameplayState::TryAgain);
            ShowHood();
        }
    }

    void RequestState(Services::Levels::GameplayState state) {
        m_layers.Send(Services::Levels::GameplayUIStateEvent{state, Services::Levels::TriggerSource::PausePopup});
    }
    void ShowHood() {
        m_layers.Send(
            Services::LayerCommunication::UpdateHoodStateEvent{Services::LayerCommunication::InvokeSource::GameScreen});
    }
    void RequestInterstitial() { Run(Get<Services::Ads::IAdsFlowService>().RequestInterstitialShowAsync(ScreenName)); }

    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
    Services::Saves::UserDataService& m_userData = Get();
    Services::Audio::IAudioService& m_audio = Get();
    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    const Services::Configuration::ApplicationConfig& m_application = Get();
};

}
