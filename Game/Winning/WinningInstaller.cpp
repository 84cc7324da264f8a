#include "Game/Winning/WinningInstaller.h"

#include "Engine/Application/Application.h"
#include "Game/Winning/CoinsRewardFlow.h"
#include "Game/Winning/MovesToCoins/MovesToCoinsAnimationView.h"
#include "Game/Winning/StarterBoosters/StarterBoosterSelectionPopup.h"
#include "Game/Winning/WinScreenViews.h"
#include "Game/Winning/WinScreens.h"
#include "Game/Winning/WinStreakWinPopupFlow.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Winning {

static void InstallWindows(Engine::Container& container) {
    using Velmora::Windows::Looks;
    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<WinScreenPresenter, WinScreenView>()
        .As(WindowsNames::WinWindow)
        .WithReference("Winning/Win", Looks::Both);
    windows.RegisterPresenter<ShopWinScreenPresenter, ShopWinScreen>()
        .As(GameWindowsNames::ShopWinScreen)
        .WithReference("Winning/WinCoins", Looks::Both);
    windows.RegisterPresenter<RewardedWinScreenPresenter, ShopWinScreen>()
        .As(GameWindowsNames::RewardedWinScreen)
        .WithReference("Winning/WinCoins", Looks::Both);
    windows.RegisterPresenter<StarterBoosterSelectionPopupPresenter, StarterBoosterSelectionPopupView>()
        .As(GameWindowsNames::StarterBoosterSelectionPopup)
        .WithReference("Winning/StarterBoosterSelection", Looks::Both);
    windows.RegisterPresenter<StarterBoosterSelectionPopupFailLevelPresenter, StarterBoosterSelectionPopupFailLevelView>()
        .As(GameWindowsNames::StarterBoosterSelectionPopupFailLevel)
        .WithReference("Winning/StarterBoosterSelectionFailLevel", Looks::Both);
}

void InstallWinning(Engine::Container& container) {
    Register<CoinsRewardFlow, ICoinsRewardFlow, Session::IRewardsCollectHandler>(container);
    InstallWinScreenPolicies(container);
    Session::RegisterMainFlowVariants<IShopWinFlow, LegacyShopWinFlow, MainFlowShopWinFlow>(container);
    Session::RegisterMainFlowVariants<IWinStreakWinPopupFlow, LegacyWinStreakWinPopupFlow, MainFlowWinStreakWinPopupFlow>(
        container);
    InstallWindows(container);
}

void AddWinningTypes(Engine::Application& application) {
    auto& types = application.types;
    types.Add<MovesToCoinsAnimationView>("MovesToCoinsAnimation", application.tweens, application.templates);
    types.Add<ShopWinScreenCoinsAnimator>("ShopWinScreenCoinsAnimator", application.tweens, application.templates);
    types.Add<GeneralWinScreenRewardsContainer>("GeneralWinScreenRewardsContainer", application.interface);
    types.Add<WinScreenRewardView>("WinScreenReward");
    types.Add<PiggyBankWinWidgetView>("PiggyBankWinWidgetView");
}

}
