#include "Game/Services/Player/Revive/ReviveInstaller.h"

#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Player/Revive/RevivePopupFooterBoxService.h"

namespace Game::Services::Revive {

void InstallRevive(Engine::Container& container) {
    Register<ReviveMovesOfferNotifier>(container);
    Register<ReviveMovesOfferPurchaseService>(container);
    Register<ReviveMovesOfferService, IReviveMovesOfferService>(container);
    Register<ReviveMovesOfferFooterBoxProvider, IReviveFooterBoxProvider>(container);
    container
        .Single<RevivePopupFooterBoxService>([](Engine::Container& c) {
            return std::make_unique<RevivePopupFooterBoxService>(c.Get<Configuration::ReviveBottomBoxConfig>(),
                                                                 c.All<IReviveFooterBoxProvider>());
        })
        .As<IRevivePopupFooterBoxService>();
    Register<ReviveOfferAnalytics>(container);
    Register<ReviveOfferAnalyticsContributor, Analytics::IScreenAnalyticsContributor>(container);
}

}
