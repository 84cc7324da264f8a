#include "Game/LiveOps/BirthdayOffer/BirthdayOfferInstaller.h"

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLocalNotifications.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferPacks.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferPopup.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferRewardProcessor.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferWidget.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Player/Revive/ReviveFooterBoxProviders.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::BirthdayOffer {

using namespace Services;

void InstallBirthdayOffer(Engine::Container& container) {
    Register<BirthdayOfferServiceEnable>(container);
    Register<BirthdayOfferServiceDisable>(container);
    Register<BirthdayOfferServiceGate, IBirthdayOfferService, Services::LiveOps::ILiveOps>(container);
    RegisterWidget<BirthdayOfferWidget>(container);

    container.Single<BirthdayOfferScheduleProvider>([](Engine::Container& c) {
        return std::make_unique<BirthdayOfferScheduleProvider>(c.Get<Configuration::BirthdayOfferConfig>(),
                                                               c.Get<Velmora::Logging::IGlobalLogger>());
    });
    Register<BirthdayOfferEditionStateProvider>(container);
    Register<BirthdayOfferAvailabilityProvider>(container);
    Register<BirthdayOfferRewardProvider, Purchases::IPackContentSearcher>(container);
    Register<BirthdayOfferLifecycleController>(container);
    Register<BirthdayOfferRewardProcessor, Shop::IPurchaseRewardProcessor, Shop::IShopProductExcluder>(container);
    Register<BirthdayOfferPopupContentBuilder>(container);
    Register<BirthdayOfferPrefabProvider>(container);
    Register<BirthdayOfferAnalytics>(container);
    Register<BirthdayOfferLocalNotifications, Notifications::INotificationsDataProvider>(container);
    Register<BirthdayOfferPacks, Shop::IShopOffer, Services::Offers::IBirthdayOfferOnRevive>(container);
    Register<Revive::BirthdayOfferFooterBoxProvider, Revive::IReviveFooterBoxProvider>(container);

    Register<BirthdayOfferPopupController>(container);
    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<BirthdayOfferPopupPresenter, BirthdayOfferPopupView>()
        .As(Windows::GameWindowsNames::BirthdayOfferPopup)
        .WithReference("LiveOps/BirthdayOffer/Popup", Velmora::Windows::Looks::Both);
}

}
