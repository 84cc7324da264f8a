#include "Game/LiveOps/WeekendRace/WeekendRaceInstaller.h"

#include "Game/LiveOps/WeekendRace/WeekendRaceLocalNotifications.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceTable.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceTutorialPopup.h"
#include "Game/RewardFlights/Bought/PurchaseSuccessRewardsWindow.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::WeekendRace {

void InstallWeekendRace(Engine::Container& container) {
    RegisterEvent<WeekendRaceSystem, Services::LiveOps::IWeekendRaceSystem>(container);
    RegisterWidget<WeekendRaceWidget>(container);
    Register<WeekendRaceLocalNotifications, Services::Notifications::INotificationsDataProvider>(container);

    using Velmora::Windows::Looks;
    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<WeekendRaceJoinPopupPresenter, WeekendRaceJoinPopupView>()
        .As(GameWindowsNames::WeekendRaceJoinPopup)
        .WithReference("LiveOps/WeekendRace/Invitation", Looks::Both);
    windows.RegisterPresenter<WeekendRaceTablePresenter, WeekendRaceTableView>()
        .As(GameWindowsNames::WeekendRaceTable)
        .WithReference("LiveOps/WeekendRace/Table", Looks::Both);
    windows.RegisterPresenter<WeekendRaceTutorialPresenter, WeekendRaceTutorialView>()
        .As(GameWindowsNames::WeekendRaceTutorialPopup)
        .WithReference("LiveOps/WeekendRace/Tutorial", Looks::Both);
    windows
        .RegisterPresenter<RewardFlights::Bought::PurchaseSuccessRewardsPresenter,
                           RewardFlights::Bought::PurchaseSuccessRewardsWindowView>()
        .As(GameWindowsNames::WeekendRaceRewardPopup)
        .WithReference("LiveOps/WeekendRace/Reward", Looks::Both);
}

}
