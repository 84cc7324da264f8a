#include "Game/LiveOps/EndlessTreasure/EndlessTreasureInstaller.h"

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureLocalNotifications.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureRewardProcessor.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureWidget.h"

namespace Game::LiveOps::EndlessTreasure {

void InstallEndlessTreasure(Engine::Container& container) {
    Register<EndlessTreasureRewardProvider, Services::Purchases::IPackContentSearcher>(container);
    Register<EndlessTreasurePhaseState>(container);
    Register<EndlessTreasurePopupController>(container);
    RegisterEvent<EndlessTreasureService>(container);
    Register<EndlessTreasureRewardProcessor, Shop::IPurchaseRewardProcessor, Shop::IShopProductExcluder>(container);
    Register<EndlessTreasureLocalNotifications>(container);
}

}
