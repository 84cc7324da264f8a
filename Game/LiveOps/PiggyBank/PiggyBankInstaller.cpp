#include "Game/LiveOps/PiggyBank/PiggyBankInstaller.h"

#include "Game/LiveOps/PiggyBank/PiggyBankInfoPopup.h"
#include "Game/LiveOps/PiggyBank/PiggyBankPopup.h"
#include "Game/LiveOps/PiggyBank/PiggyBankRewardProcessor.h"
#include "Game/LiveOps/PiggyBank/PiggyBankWidget.h"
#include "Game/Services/Player/Economy/RewardsAppliers.h"
#include "Game/Services/Player/Revive/ReviveFooterBoxProviders.h"
#include "Modules/Boot/CallStep.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::PiggyBank {

namespace Offers = Services::Offers;
namespace Purchases = Services::Purchases;
namespace Revive = Services::Revive;
using Engine::Container;
using Velmora::Windows::Looks;

static Task<> LoadVisuals(Container& c, Engine::CancellationToken token) {
    if (!co_await c.Get<PiggyBankVisualStorageProvider>().InitializeAsync(std::move(token))) {
        throw std::runtime_error("the pictures of the piggy bank could not be loaded");
    }
}

void InstallPiggyBank(Container& container) {
    Register<PiggyBankRewardProvider, Purchases::IPackContentSearcher>(container);
    Register<PiggyBankPopupController>(container);
    Register<PiggyBankLifecycleController>(container);
    Register<PiggyBankRewardProcessor, Shop::IPurchaseRewardProcessor, Shop::IShopProductExcluder>(container);
    Register<PiggyBankVisualStorageProvider>(container);
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(container, "PiggyBankViewsInitializationStep", LoadVisuals);
    Register<PiggyBankService, Offers::IPiggyBankService, Offers::IPiggyBankOnRevive, Services::LiveOps::ILiveOps,
             Shop::IShopOffer>(container);
    RegisterWidget<PiggyBankWidget>(container);

    container
        .Single<Services::Economy::PiggyBankCoinsRewardsApplier>([](Container& c) {
            return std::make_unique<Services::Economy::PiggyBankCoinsRewardsApplier>(c.Get<Offers::IPiggyBankService>());
        })
        .As<Services::RewardsBuffer::RewardsApplier>();
    container
        .Single<Revive::PiggyBankFooterBoxProvider>([](Container& c) {
            return std::make_unique<Revive::PiggyBankFooterBoxProvider>(c.Get<Offers::IPiggyBankOnRevive>(),
                                                                        c.Get<Purchases::IAPPurchaseService>());
        })
        .As<Revive::IReviveFooterBoxProvider>();

    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<PiggyBankPopupPresenter, PiggyBankPopupView>()
        .As(GameWindowsNames::PiggyBankPopup)
        .WithReference("LiveOps/PiggyBank/Popup", Looks::Both);
    windows.RegisterPresenter<PiggyBankInfoPopupPresenter, PiggyBankInfoPopupView>()
        .As(GameWindowsNames::PiggyBankInfoPopup)
        .WithReference("LiveOps/PiggyBank/Info", Looks::Both);
    windows.RegisterPresenter<PiggyBankInfoPopupPresenter, PiggyBankInfoPopupView>()
        .As(GameWindowsNames::AlternativePiggyBankInfoPopup)
        .WithReference("LiveOps/PiggyBank/AlternativeInfo", Looks::Both);
}

}
