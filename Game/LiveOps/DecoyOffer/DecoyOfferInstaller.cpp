#include "Game/LiveOps/DecoyOffer/DecoyOfferInstaller.h"

#include "Game/LiveOps/DecoyOffer/DecoyOfferPopup.h"
#include "Game/LiveOps/DecoyOffer/DecoyOfferRewardProcessor.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::DecoyOffer {

void InstallDecoyOffer(Engine::Container& container) {
    container.Single<DecoyOfferScheduleProvider>([](Engine::Container& c) {
        return std::make_unique<DecoyOfferScheduleProvider>(c.Get<Configuration::DecoyOfferConfig>(),
                                                            c.Get<Services::Time::IServerTimeProvider>());
    });
    Register<DecoyOfferRewardProvider, Services::Purchases::IPackContentSearcher>(container);
    Register<DecoyOfferLifecycleController>(container);
    Register<DecoyOfferRewardProcessor, Shop::IPurchaseRewardProcessor, Shop::IShopProductExcluder>(container);
    Register<DecoyOfferService, Services::Offers::IDecoyOfferService, Services::LiveOps::ILiveOps>(container);
    RegisterWidget<DecoyOfferWidget>(container);

    Velmora::Windows::WindowsBuilder(container)
        .RegisterPresenter<DecoyOfferPopupPresenter, DecoyOfferPopupView>()
        .As(GameWindowsNames::DecoyOfferPopup)
        .WithReference("LiveOps/DecoyOffer/Popup", Velmora::Windows::Looks::Both);
}

}
