#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Interface/Windows/Contracts/CoreWindows.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Privacy/AdsIdentifier.h"

namespace Game::Settings {

class GameplayPrivacyPopup : public GameAnimatedWindowView, public IPrivacySettingsPopupView {
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_adsPreferences{this, "AdsPreferences", AdsPreferencesPressed, Blocked::DuringShow};
    Control<Button> m_deleteMyData{this, "DeleteMyData", DeleteMyDataPressed, Blocked::DuringShow};
};

class PrivacySettingsPopupPresenter : public Presenter<IPrivacySettingsPopupView> {
    using Presenter::Presenter;

    void Initialize() override {
        On(View().ClosePressed, [this] {
            Track("close");
            return CloseAsync();
        });
        On(View().AdsPreferencesPressed, [this] {
            Track("ads_preference");
            return Windows().ShowAsync(Resolve(WindowsNames::AdsPreferences));
        });
        On(View().DeleteMyDataPressed, [this] {
            Track("delete_my_data");
            return Windows().ShowAsync(Resolve(WindowsNames::DeleteMyDataPopup));
        });
        m_analytics.SendPopupShowEvent({.placement = "about_popup", .screenName = "privacy_settings"});
    }

    void Track(const char* action) {
        Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::RigidImpact);
        m_analytics.SendPopupActionEvent({.placement = "about_popup", .screenName = "privacy_settings", .action = action});
    }

    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
};

class GameplayAdsPreferencePopup : public GameAnimatedWindowView, public IAdsPreferencesPopupView {
    void SetData(bool areAdsEnabled, const std::string& instruction) override {
        m_enabled->SetActive(areAdsEnabled);
        m_disabled->SetActive(!areAdsEnabled);
        m_instruction->SetText(instruction);
    }

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Object> m_enabled{this, "Enabled"};
    Control<Object> m_disabled{this, "Disabled"};
    Control<Label> m_instruction{this, "Instruction"};
};

// Explains how to switch personalised ads on or off in the settings of the device.
class AdsPreferencePresenter : public Presenter<IAdsPreferencesPopupView> {
    using Presenter::Presenter;

    void Initialize() override {
        On(View().ClosePressed, [this] {
            Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::RigidImpact);
            m_analytics.SendPopupActionEvent(
                {.placement = "privacy_settings", .screenName = "ads_preference", .action = "close"});
            return CloseAsync();
        });
        m_analytics.SendPopupShowEvent({.placement = "privacy_settings", .screenName = "ads_preference"});
        RunWhileOpen([this]() -> Task<> {
            const std::string instruction =
                co_await Get<Services::Localization::ILocalizationManager>().GetLocalizedStringAsync(
                    "Settings/AdsPreferences/InstructionAndroid");
            View().SetData(Get<Velmora::Privacy::IAdsIdentifierProvider>().IsEnabled(), instruction);
        });
    }

    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
};

}
