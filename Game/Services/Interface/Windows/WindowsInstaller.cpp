#include "Game/Services/Interface/Windows/WindowsInstaller.h"

#include "Game/Services/Content/Audio/ButtonFeedback.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarPresence.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarTabs.h"
#include "Game/Services/Interface/NavigationBar/NavigationService.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Interface/Popups/NoInternetPopupService.h"
#include "Game/Services/Interface/UiAnimations/UiAnimationsService.h"
#include "Game/Services/Interface/UiTokens/UiTokensService.h"
#include "Game/Services/Interface/Windows/Contracts/MenuFlowSignals.h"
#include "Game/Services/Interface/Windows/WindowsVariantResolver.h"
#include "Modules/Input/InputInstaller.h"
#include "Modules/Windows/WindowsInstaller.h"

namespace Game::Services::Windows {

using Engine::Container;
using Velmora::Logging::IGlobalLogger;
using Velmora::Windows::WindowsRegistrationStorage;

void InstallWindows(Container& container) {
    Velmora::Windows::InstallWindows(container);
    Velmora::Input::InstallInput(container);
    Register<UiVariantConfig, Configuration::IUiVariantConfig>(container);
    Register<WindowsVariantResolver, Velmora::Windows::IWindowsVariantResolver>(container);
    Register<Audio::ButtonFeedback>(container);
    Register<UiTokens::UiTokensService>(container);
    Register<UiAnimations::UiAnimationsService>(container);
    Register<Velmora::Ads::BannerSuppressionService>(container);
    Register<LoadingScreen::StartupLoadingWindowLifetime>(container);
    Register<LoadingScreen::LoadingScreenService>(container);
    Register<NavigationBar::NavigationService>(container);
    Register<NavigationBar::NavigationBarPresence>(container);
    Register<NavigationBar::NavigationBarTabState>(container);
    Register<NavigationBar::NavigationBarBadges>(container);
    Register<NavigationBar::NavigationBarTabRequests>(container);
    Register<Popups::LoaderWithSpinnerPopupService>(container);
    Register<Popups::NoInternetPopupService, InternetReachability::INoInternetPopupService>(container);
    Register<MenuFlowSignals>(container);
}

}
