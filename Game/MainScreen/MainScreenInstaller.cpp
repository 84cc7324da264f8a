#include "Game/MainScreen/MainScreenInstaller.h"

#include "Engine/Application/Application.h"
#include "Game/MainScreen/LevelStart/LevelStartSteps.h"
#include "Game/MainScreen/MainScreenController.h"
#include "Game/MainScreen/Rewards/MainRewardsQueuePlayer.h"
#include "Game/MainScreen/Rewards/RewardItemView.h"
#include "Game/MainScreen/Tabs/NavigationBarFlow.h"
#include "Game/MainScreen/TestFeature/TestDynamicFeature.h"
#include "Game/Services/Interface/Windows/MainRewardTargetWorldProvider.h"

namespace Game::MainScreen {

void InstallMainScreen(Engine::Container& container) {
    Register<FlowSteps>(container);
    Register<MainRewardTargetWorldProvider>(container);
    Register<MainRewardsQueuePlayer>(container);
    Register<MainScreenMainFlow>(container);
    container.Scoped<MainEntryState>([](Engine::Container&) { return std::make_unique<MainEntryState>(); });
    InstallLevelStart(container);
    Velmora::Windows::WindowsBuilder(container)
        .RegisterControllerPresenter<MainScreenController, MainWindowView>()
        .WithReference("MainScreen/MainWindow", Velmora::Windows::Looks::Both);
    InstallTabs(container);
    TestFeature::InstallTestDynamicFeature(container);
}

void AddMainScreenTypes(Engine::Application& application) {
    application.types.Add<RewardItemView>("MainFlowRewardItem", application.tweens);
}

}
