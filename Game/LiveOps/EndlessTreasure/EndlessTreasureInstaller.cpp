#include "Game/LiveOps/EndlessTreasure/EndlessTreasureInstaller.h"

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureGiftPopup.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureLocalNotifications.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasurePopup.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureRewardProcessor.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureWidget.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::EndlessTreasure {

void InstallEndlessTreasure(Engine::Container& container) {
    Register<EndlessTreasureRewardProvider, Services::Purchases::IPackContentSearcher>(container);
    Register<EndlessTreasurePhaseState>(container);
    Register<EndlessTreasurePopupController>(container);
    RegisterEvent<EndlessTreasureService, Services::Offers::IEndlessTreasureService>(container);
    Register<EndlessTreasureRewardProcessor, Shop::IPurchaseRewardProcessor, Shop::IShopProductExcluder>(container);
    Register<EndlessTreasureLocalNotifications, Services::Notifications::INotificationsDataProvider>(container);
    RegisterWidget<EndlessTreasureWidget>(container);

    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<EndlessTreasurePopupPresenter, EndlessTreasurePopupView>()
        .As(GameWindowsNames::EndlessTreasurePopup)
        .WithReference("LiveOps/EndlessTreasure/Popup", Velmora::Windows::Looks::Both);
    windows.RegisterPresenter<EndlessTreasureGiftPopupPresenter, GiftPopupView>()
        .As(GameWindowsNames::EndlessTreasureGiftPopup)
        .WithReference("LiveOps/EndlessTreasure/GiftPopup", Velmora::Windows::Looks::Both);
}

}
