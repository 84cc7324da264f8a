#include "Game/LiveOps/WinStreak/WinStreakInstaller.h"

#include "Game/LiveOps/WinStreak/WinStreakAreYouSurePopup.h"
#include "Game/LiveOps/WinStreak/WinStreakInfoPopup.h"
#include "Game/LiveOps/WinStreak/WinStreakLocalNotifications.h"
#include "Game/LiveOps/WinStreak/WinStreakMainScreen.h"
#include "Game/LiveOps/WinStreak/WinStreakPostWinOrchestrator.h"
#include "Game/LiveOps/WinStreak/WinStreakWidget.h"
#include "Game/LiveOps/WinStreak/WinStreakWinPopup.h"
#include "Game/Services/Player/Economy/RewardsAppliers.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::WinStreak {

void InstallWinStreak(Engine::Container& container) {
    RegisterEvent<WinStreakService, Services::LiveOps::IWinStreakService, Services::LiveOps::IWinStreakRewardsService,
                  Session::IRewardsCollectHandler>(container);
    RegisterWidget<WinStreakWidget>(container);
    Register<WinStreakPostWinOrchestrator, Winning::IWinStreakPostWinOrchestrator>(container);
    Register<WinStreakLocalNotifications, Services::Notifications::INotificationsDataProvider>(container);
    Register<Services::Economy::WinStreakKeysRewardsApplier, Services::RewardsBuffer::RewardsApplier>(container);

    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<WinStreakInfoPopupPresenter, WinStreakInfoPopupView>()
        .As(GameWindowsNames::WinStreakInfoPopup)
        .WithReference("LiveOps/WinStreak/Info", Velmora::Windows::Looks::Both);
    windows.RegisterPresenter<WinStreakMainScreenPresenter, WinStreakMainScreenView>()
        .As(GameWindowsNames::WinStreakMainScreen)
        .WithReference("LiveOps/WinStreak/Main", Velmora::Windows::Looks::Both);
    windows.RegisterPresenter<WinStreakWinPopupPresenter, WinStreakWinPopupView>()
        .As(GameWindowsNames::WinStreakWinPopup)
        .WithReference("LiveOps/WinStreak/Win", Velmora::Windows::Looks::Both);
    windows.RegisterPresenter<WinStreakAreYouSurePopupPresenter, WinStreakAreYouSurePopupView>()
        .As(GameWindowsNames::WinStreakAreYouSurePopup)
        .WithReference("LiveOps/WinStreak/AreYouSure", Velmora::Windows::Looks::Both);
}

}
