#include "Game/Flow/GameInstaller.h"

#include "Game/Account/AccountInstaller.h"
#include "Game/Flow/LoadingWindows.h"
#include "Game/Level/LevelInstaller.h"
#include "Game/LiveOps/LiveOpsInstaller.h"
#include "Game/Losing/LosingInstaller.h"
#include "Game/MainScreen/MainScreenInstaller.h"
#include "Game/Notices/NoticesInstaller.h"
#include "Game/OldTown/OldTownInstaller.h"
#include "Game/RewardFlights/RewardFlightsInstaller.h"
#include "Game/Services/Connections/Analytics/AnalyticsInstaller.h"
#include "Game/Services/Content/Audio/AudioInstaller.h"
#include "Game/Services/Content/Localization/LocalizationInstaller.h"
#include "Game/Services/Interface/Widgets/WidgetsInstaller.h"
#include "Game/Services/Interface/Windows/WindowsInstaller.h"
#include "Game/Services/Trade/Ads/AdsInstaller.h"
#include "Game/Services/Trade/WebShop/WebShopInstaller.h"
#include "Game/Settings/SettingsInstaller.h"
#include "Game/Shop/ShopInstaller.h"
#include "Game/TopBar/TopBarInstaller.h"
#include "Game/Town/TownInstaller.h"
#include "Game/Winning/WinningInstaller.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Flow {

static void InstallLoadingWindows(Engine::Container& container) {
    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<GameLogoWindowPresenter, GameLogoWindowView>()
        .As(WindowsNames::LogoWindow)
        .WithReference("Flow/Logo");
    windows.RegisterPresenter<TransitionWindowPresenter, TransitionWindowView>()
        .As(WindowsNames::TransitionWindow)
        .WithReference("Flow/Transition", Velmora::Windows::Looks::Both);
    windows.RegisterPresenter<StartupLoadingScreenPresenter, StartupLoadingScreenView>()
        .As(GameWindowsNames::StartupLoadingScreen)
        .WithReference("Flow/StartupLoading", Velmora::Windows::Looks::Both);
    windows.RegisterPresenter<LoadingScreenPresenter, LoadingScreenView>()
        .As(GameWindowsNames::LoadingScreen)
        .WithReference("Flow/Loading", Velmora::Windows::Looks::Both);
}

void InstallRooms(Engine::Container& container) {
    Services::Ads::InstallAdsAnalytics(container);
    Services::Analytics::InstallAnalytics(container);
    Services::Audio::InstallAudio(container);
    Services::Localization::InstallLocalization(container);
    Services::Windows::InstallWindows(container);
    Services::Widgets::InstallWidgets(container);
    Services::WebShop::InstallWebShop(container);
    TopBar::InstallTopBar(container);
    RewardFlights::InstallRewardFlights(container);
    Settings::InstallSettings(container);
    Account::InstallAccount(container);
    OldTown::InstallOldTown(container);
    Town::InstallTown(container);
    Shop::InstallShop(container);
    Level::InstallLevel(container);
    Losing::InstallLosing(container);
    Winning::InstallWinning(container);
    MainScreen::InstallMainScreen(container);
    LiveOps::InstallLiveOps(container);
    InstallLoadingWindows(container);
    Notices::InstallNotices(container);
}

}
