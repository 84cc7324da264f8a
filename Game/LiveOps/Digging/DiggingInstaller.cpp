#include "Game/LiveOps/Digging/DiggingInstaller.h"

#include "Game/LiveOps/Digging/DiggingLocalNotifications.h"
#include "Game/LiveOps/Digging/DiggingMiniGame.h"
#include "Game/LiveOps/Digging/DiggingPopups.h"
#include "Game/LiveOps/Digging/DiggingWidget.h"
#include "Game/LiveOps/Digging/Screen/DiggingScreen.h"
#include "Game/Services/Player/Economy/RewardsAppliers.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::Digging {

using namespace Services::LiveOps;

void InstallDigging(Engine::Container& container) {
    RegisterEvent<DiggingService, IDiggingFeatureService, IDiggingTokenProcessor, DiggingWinScreenRewardProvider,
                  Services::Rewards::IRewardProcessor, Session::IRewardsCollectHandler>(container);
    Register<DiggingStageJsonLoader>(container);
    Register<DiggingStageAwardController>(container);
    Register<DiggingStageController>(container);
    RegisterWidget<DiggingWidget>(container);
    Register<DiggingLocalNotifications, Services::Notifications::INotificationsDataProvider>(container);
    Register<DiggingTokenPack, Shop::IPurchaseRewardProcessor, Shop::IShopProductExcluder,
             Services::Purchases::IPackContentSearcher>(container);
    Register<Services::Economy::DiggingTokensRewardsApplier, Services::RewardsBuffer::RewardsApplier>(container);
    Register<DiggingUiHelper>(container);
    Register<DiggingLauncher, Session::IMiniGameLauncher>(container);

    using enum Velmora::Windows::Looks;
    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<DiggingScreenPresenter, DiggingScreenView>()
        .As(GameWindowsNames::DiggingScreen)
        .WithReference("LiveOps/Digging/Screen", Both);
    windows.RegisterPresenter<DiggingInfoPopupPresenter, DiggingInfoPopupView>()
        .As(GameWindowsNames::DiggingInfoPopup)
        .WithReference("LiveOps/Digging/Info", Both);
    windows.RegisterPresenter<DiggingTokenOfferPopupPresenter, DiggingTokenOfferPopupView>()
        .As(GameWindowsNames::DiggingTokenOfferPopup)
        .WithReference("LiveOps/Digging/Offer", Both);
    windows.RegisterPresenter<DiggingPurchaseSuccessRewardsPresenter, DiggingStageRewardView>()
        .As(GameWindowsNames::DiggingStageRewardPopup)
        .WithReference("LiveOps/Digging/Prize", Both);
}

}
