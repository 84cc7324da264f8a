#include "Game/RewardFlights/Bought/RewardsInstaller.h"

#include "Game/RewardFlights/Bought/PurchaseSuccessRewardsWindow.h"
#include "Game/RewardFlights/Bought/RewardAnimationCallbackProcesses.h"
#include "Game/RewardFlights/Bought/RewardConvertor.h"
#include "Game/RewardFlights/Bought/RewardItemFactory.h"
#include "Game/RewardFlights/Bought/RewardRows.h"
#include "Game/RewardFlights/Bought/RewardsCompleteFlow.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::RewardFlights::Bought {

void InstallRewards(Engine::Container& container) {
    Register<RewardItemFactory>(container);
    InstallCallbackProcesses(container);
    Register<RewardsShow>(container);
    Register<RewardConvertor>(container);
    Register<RewardsCompleteFlow, Services::Purchases::IRewardsCompleteFlow>(container);
    Velmora::Windows::WindowsBuilder(container)
        .RegisterPresenter<PurchaseSuccessRewardsPresenter, PurchaseSuccessRewardsWindowView>()
        .As(GameWindowsNames::RewardsScreen)
        .WithReference("Rewards/RewardScreen", Velmora::Windows::Looks::Both);
}

void AddRewardsTypes(Engine::Application& application) {
    application.types.Add<RewardItemView>("RewardItem",
                                          [&application] { return std::make_unique<RewardItemView>(application.tweens); });
    application.types.Add<RewardRows>("RewardRows");
    application.types.Add<RewardTargetAnchor>("RewardTargetAnchor");
}

}
