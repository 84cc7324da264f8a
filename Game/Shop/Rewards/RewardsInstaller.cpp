#include "Game/Shop/Rewards/RewardsInstaller.h"

#include "Game/Shop/Rewards/PurchaseSuccessRewardsWindow.h"
#include "Game/Shop/Rewards/RewardAnimationCallbackProcesses.h"
#include "Game/Shop/Rewards/RewardConvertor.h"
#include "Game/Shop/Rewards/RewardItemFactory.h"
#include "Game/Shop/Rewards/RewardRows.h"
#include "Game/Shop/Rewards/RewardsCompleteFlow.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Shop::Rewards {

void InstallRewards(Engine::Container& container) {
    Register<RewardItemFactory>(container);
    InstallCallbackProcesses(container);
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
