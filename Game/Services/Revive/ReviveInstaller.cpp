#include "Game/Services/Revive/ReviveInstaller.h"

#include "Game/Services/Cheats/ICheatCatalog.h"
#include "Game/Services/Configuration/Sections/Boosters.h"
#include "Game/Services/Revive/RevivePopupFooterBoxService.h"

namespace Game::Services::Revive {

struct ReviveFooterPaginatorCheatCatalog : Cheats::ICheatCatalog, Engine::ServiceUser {
    using ServiceUser::ServiceUser;
    std::vector<Cheats::SimpleCheat> GetCheats() override {
        const auto set = [&paginator = Get<ReviveFooterPaginatorCheatService>()](bool isEnabled) {
            return [&paginator, isEnabled] { paginator.isEnabled = isEnabled; };
        };
        return {{Cheats::CheatGroup::RevivePopups, "Enable revive footer paginator", set(true)},
                {Cheats::CheatGroup::RevivePopups, "Disable revive footer paginator", set(false)}};
    }
};

void InstallRevive(Engine::Container& container) {
    Register<ReviveFooterPaginatorCheatService>(container);
    Register<ReviveFooterPaginatorCheatCatalog, Cheats::ICheatCatalog>(container);
    Register<ReviveMovesOfferNotifier>(container);
    Register<ReviveMovesOfferPurchaseService>(container);
    Register<ReviveMovesOfferService, IReviveMovesOfferService>(container);
    Register<ReviveMovesOfferFooterBoxProvider, IReviveFooterBoxProvider>(container);
    container
        .Single<RevivePopupFooterBoxService>([](Engine::Container& c) {
            return std::make_unique<RevivePopupFooterBoxService>(c.Get<Configuration::ReviveBottomBoxConfig>(),
                                                                 c.All<IReviveFooterBoxProvider>(),
                                                                 c.Get<ReviveFooterPaginatorCheatService>());
        })
        .As<IRevivePopupFooterBoxService>();
}

}
