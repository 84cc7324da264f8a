#include "Game/LiveOps/StarterOffer/StarterOfferInstaller.h"

#include "Game/LiveOps/StarterOffer/StarterOfferPopup.h"
#include "Game/LiveOps/StarterOffer/StarterOfferRewardProcessor.h"
#include "Game/LiveOps/StarterOffer/StarterOfferService.h"
#include "Game/Services/Player/Revive/ReviveFooterBoxProviders.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::StarterOffer {

namespace Offers = Services::Offers;
namespace Purchases = Services::Purchases;
namespace Revive = Services::Revive;

void InstallStarterOffer(Engine::Container& container) {
    Register<StarterOfferRewardProvider, Purchases::IPackContentSearcher>(container);
    Register<StarterOfferMainRewardResolver>(container);
    Register<StarterOfferLifecycleController>(container);
    Register<StarterOfferRewardProcessor, Purchases::IPurchaseRewardProcessor, Shop::IShopProductExcluder>(container);
    Register<StarterOfferService, Services::LiveOps::ILiveOps, Offers::IStarterOfferService, Offers::IStarterOfferOnRevive,
             Purchases::IAlternativePaymentUiOverride, Shop::IShopOffer>(container);
    RegisterWidget<StarterOfferWidget>(container);
    container
        .Single<Revive::StarterOfferFooterBoxProvider>([](Engine::Container& c) {
            return std::make_unique<Revive::StarterOfferFooterBoxProvider>(c.Get<Offers::IStarterOfferOnRevive>(),
                                                                           c.Get<Purchases::IAPPurchaseService>());
        })
        .As<Revive::IReviveFooterBoxProvider>();

    Velmora::Windows::WindowsBuilder(container)
        .RegisterPresenter<StarterOfferPopupPresenter, StarterOfferPopupView>()
        .As(GameWindowsNames::StarterOfferPopup)
        .WithReference("LiveOps/StarterOffer/Popup", Velmora::Windows::Looks::Both);
}

}
