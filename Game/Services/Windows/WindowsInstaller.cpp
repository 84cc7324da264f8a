#include "Game/Services/Windows/WindowsInstaller.h"

#include "Game/Services/Audio/ButtonFeedback.h"
#include "Game/Services/Configuration/Sections/Application.h"
#include "Game/Services/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/NavigationBar/NavigationBarPresence.h"
#include "Game/Services/NavigationBar/NavigationBarTabs.h"
#include "Game/Services/NavigationBar/NavigationService.h"
#include "Game/Services/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Popups/NoInternetPopupService.h"
#include "Game/Services/UiAnimations/UiAnimationsService.h"
#include "Game/Services/UiTokens/UiTokensService.h"
#include "Game/Services/Windows/Contracts/MenuFlowSignals.h"
#include "Game/Services/Windows/WindowsVariantResolver.h"
#include "Modules/Input/InputInstaller.h"
#include "Modules/Windows/WindowsInstaller.h"

namespace Game::Services::Windows {

using Engine::Container;
using Velmora::Logging::IGlobalLogger;
using Velmora::Windows::WindowsRegistrationStorage;

void InstallWindows(Container& container) {
    Velmora::Windows::InstallWindows(container);
    Velmora::Input::InstallInput(container);
    container
        .Single<UiVariantConfig>([](Container& c) {
            return std::make_unique<UiVariantConfig>(c.Get<Configuration::FeatureFlagService>(),
                                                     c.Get<Configuration::ApplicationConfig>());
        })
        .As<Configuration::IUiVariantConfig>();
    container
        .Single<WindowsVariantResolver>([](Container& c) {
            return std::make_unique<WindowsVariantResolver>(c.Get<UiVariantConfig>(), c.Get<WindowsRegistrationStorage>(),
                                                            c.Get<IGlobalLogger>());
        })
        .As<Velmora::Windows::IWindowsVariantResolver>();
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
    container.Single<MenuFlowSignals>(
        [](Container& c) { return std::make_unique<MenuFlowSignals>(c.Get<Engine::Frame>().Errors()); });
}

}
