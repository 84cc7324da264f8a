#include "Game/LiveOps/WinStreak/WinStreakInstaller.h"

#include "Game/LiveOps/WinStreak/WinStreakInfoPopup.h"
#include "Game/LiveOps/WinStreak/WinStreakLocalNotifications.h"
#include "Game/LiveOps/WinStreak/WinStreakWidget.h"
#include "Game/Services/RewardsBuffer/RewardsAppliers.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::WinStreak {

namespace RewardsBuffer = Services::RewardsBuffer;

void InstallWinStreak(Engine::Container& container) {
    RegisterEvent<WinStreakService, Services::LiveOps::IWinStreakService, Services::LiveOps::IWinStreakRewardsService>(
        container);
    RegisterWidget<WinStreakWidget>(container);
    Register<WinStreakLocalNotifications, Services::Notifications::INotificationsDataProvider>(container);
    container
        .Single<RewardsBuffer::WinStreakKeysRewardsApplier>([](Engine::Container& c) {
            return std::make_unique<RewardsBuffer::WinStreakKeysRewardsApplier>(
                c.Get<Services::LiveOps::IWinStreakService>(), c.Get<Services::Inventory::InventoryService>());
        })
        .As<RewardsBuffer::RewardsApplier>();

    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<WinStreakInfoPopupPresenter, WinStreakInfoPopupView>()
        .As(GameWindowsNames::WinStreakInfoPopup)
        .WithReference("LiveOps/WinStreak/Info", Velmora::Windows::Looks::Both);
}

}
