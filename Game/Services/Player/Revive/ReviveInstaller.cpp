#include "Game/Services/Player/Revive/ReviveInstaller.h"

#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Player/Revive/RevivePopupFooterBoxService.h"

namespace Game::Services::Revive {

void InstallRevive(Engine::Container& container) {
    Register<ReviveMovesOfferNotifier>(container);
    Register<ReviveMovesOfferPurchaseService>(container);
    Register<ReviveMovesOfferService, IReviveMovesOfferService>(container);
    Register<ReviveMovesOfferFooterBoxProvider, IReviveFooterBoxProvider>(container);
    Register<RevivePopupFooterBoxService, IRevivePopupFooterBoxService>(container);
    Register<ReviveOfferAnalytics>(container);
    Register<ReviveOfferAnalyticsContributor, Analytics::IScreenAnalyticsContributor>(container);
}

}
