#include "Game/Shop/ShopInstaller.h"

#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Shop/ReviveOfferProducts.h"
#include "Game/Shop/Rewards/RewardsInstaller.h"

namespace Game::Shop {

using Engine::Container;
using Services::Configuration::GameplayRemoteConfigs;

void InstallShop(Container& container) {
    Rewards::InstallRewards(container);
    container
        .Single<ReviveOfferContentSearcher>([](Container& c) {
            return std::make_unique<ReviveOfferContentSearcher>(c.Get<GameplayRemoteConfigs>().revivesMovesOffer,
                                                                c.Get<Services::Revive::IReviveMovesOfferService>());
        })
        .As<Services::Purchases::IPackContentSearcher>();
    container
        .Single<ReviveMovesOfferProcessor>([](Container& c) {
            return std::make_unique<ReviveMovesOfferProcessor>(c.Get<GameplayRemoteConfigs>().revivesMovesOffer,
                                                               c.Get<Services::Saves::UserDataService>());
        })
        .As<IPurchaseRewardProcessor>();
}

}
