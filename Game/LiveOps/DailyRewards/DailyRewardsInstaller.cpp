#include "Game/LiveOps/DailyRewards/DailyRewardsInstaller.h"

#include "Game/LiveOps/DailyRewards/DailyRewardsGiftPopup.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsLocalNotifications.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsPopup.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsWidget.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::DailyRewards {

void InstallDailyRewards(Engine::Container& container) {
    Register<DailyRewardsTimeSource>(container);
    Register<DailyRewardsPopupController>(container);
    Register<DailyRewardsGiftPopupController>(container);
    Register<DailyRewardsService, Services::LiveOps::IDailyRewardsService, Services::LiveOps::ILiveOps>(container);
    Register<DailyRewardsLocalNotifications, Services::Notifications::INotificationsDataProvider>(container);
    RegisterWidget<DailyRewardsWidget>(container);

    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<DailyRewardsPopupPresenter, DailyRewardsPopupView>()
        .As(GameWindowsNames::DailyRewardsPopup)
        .WithReference("LiveOps/DailyRewards/Calendar", Velmora::Windows::Looks::Both);
    windows.RegisterPresenter<DailyRewardsGiftPopupPresenter, GiftPopupView>()
        .As(GameWindowsNames::DailyRewardsGiftPopup)
        .WithReference("LiveOps/GiftPopup", Velmora::Windows::Looks::Both);
}

}
