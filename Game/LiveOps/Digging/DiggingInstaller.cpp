#include "Game/LiveOps/Digging/DiggingInstaller.h"

#include "Game/LiveOps/Digging/DiggingLocalNotifications.h"
#include "Game/LiveOps/Digging/DiggingWidget.h"
#include "Game/Services/RewardsBuffer/RewardsAppliers.h"

namespace Game::LiveOps::Digging {

namespace RewardsBuffer = Services::RewardsBuffer;

void InstallDigging(Engine::Container& container) {
    RegisterEvent<DiggingService, Services::LiveOps::IDiggingFeatureService, Services::LiveOps::IDiggingTokenProcessor,
                  Session::IRewardsCollectHandler>(container);
    RegisterWidget<DiggingWidget>(container);
    Register<DiggingLocalNotifications, Services::Notifications::INotificationsDataProvider>(container);
    container
        .Single<RewardsBuffer::DiggingTokensRewardsApplier>([](Engine::Container& c) {
            return std::make_unique<RewardsBuffer::DiggingTokensRewardsApplier>(
                c.Get<Services::LiveOps::IDiggingTokenProcessor>());
        })
        .As<RewardsBuffer::RewardsApplier>();
}

}
