#include "Game/LiveOps/Digging/DiggingInstaller.h"

#include "Game/LiveOps/Digging/DiggingLocalNotifications.h"
#include "Game/LiveOps/Digging/DiggingTokenPack.h"
#include "Game/LiveOps/Digging/DiggingWidget.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageController.h"
#include "Game/Services/RewardsBuffer/RewardsAppliers.h"

namespace Game::LiveOps::Digging {

using namespace Services::LiveOps;
namespace RewardsBuffer = Services::RewardsBuffer;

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
    container
        .Single<RewardsBuffer::DiggingTokensRewardsApplier>([](Engine::Container& c) {
            return std::make_unique<RewardsBuffer::DiggingTokensRewardsApplier>(c.Get<IDiggingTokenProcessor>());
        })
        .As<RewardsBuffer::RewardsApplier>();
}

}
