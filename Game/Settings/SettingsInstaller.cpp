#include "Game/Settings/SettingsInstaller.h"

#include "Game/Settings/AboutPopup.h"
#include "Game/Settings/ChangeLocaleConfirmPopup.h"
#include "Game/Settings/ChangeLocalePopup.h"
#include "Game/Settings/ChangeLocaleService.h"
#include "Game/Settings/ContactUsPopup.h"
#include "Game/Settings/DeleteMyDataPopup.h"
#include "Game/Settings/PrivacyPopups.h"
#include "Game/Settings/SettingsPopup.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Settings {

using Velmora::Windows::Looks;

void InstallSettings(Engine::Container& container) {
    Register<ChangeLocaleService, Services::Localization::IChangeLocaleService>(container);
    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<SettingsPopupPresenter, SettingsPopupView>()
        .As(WindowsNames::SettingsWindow)
        .WithReference("Settings/Main", Looks::Both);
    windows.RegisterPresenter<ChangeLocalePopupPresenter, ChangeLocalePopupView>()
        .As(GameWindowsNames::ChangeLocalePopup)
        .WithReference("Settings/ChangeLocale", Looks::Both);
    windows.RegisterPresenter<ChangeLocaleConfirmPopupPresenter, ChangeLocaleConfirmPopupView>()
        .As(GameWindowsNames::ChangeLocaleConfirmPopup)
        .WithReference("Settings/ChangeLocaleConfirm", Looks::Both);
    windows.RegisterPresenter<ContactUsPresenter, ContactUsView>()
        .As(GameWindowsNames::ContactUs)
        .WithReference("Settings/ContactUs", Looks::Both);
    windows.RegisterPresenter<AboutViewPopupPresenter, AboutPopupView>()
        .As(GameWindowsNames::AboutPopupView)
        .WithReference("Settings/About", Looks::Both);
    windows.RegisterPresenter<PrivacySettingsPopupPresenter, GameplayPrivacyPopup>()
        .As(WindowsNames::PrivacySettingsWindow)
        .WithReference("Settings/Privacy", Looks::Both);
    windows.RegisterPresenter<AdsPreferencePresenter, GameplayAdsPreferencePopup>()
        .As(WindowsNames::AdsPreferences)
        .WithReference("Settings/AdsPreferences", Looks::Both);
    windows.RegisterPresenter<DeleteMyDataPresenter, GameplayDeleteMyDataPopup>()
        .As(WindowsNames::DeleteMyDataPopup)
        .WithReference("Settings/DeleteMyData", Looks::Both);
}

}
