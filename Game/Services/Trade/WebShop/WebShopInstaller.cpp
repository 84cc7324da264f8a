#include "Game/Services/Trade/WebShop/WebShopInstaller.h"

#include "Game/Services/Trade/WebShop/AppChargeInitializationService.h"
#include "Game/Services/Trade/WebShop/AppChargePaymentProvider.h"
#include "Game/Services/Trade/WebShop/AppChargeSdkEnvironmentApplier.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargeReconcileScheduler.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Services::WebShop {

void InstallWebShop(Engine::Container& container) {
    Register<AppChargeSdkEnvironmentApplier>(container);
    Register<AppChargePolicyProvider>(container);
    Register<AppChargeFeatureSwitch>(container);
    Register<AppChargeAvailabilityService>(container);
    Register<AppChargeOfferProductMapper, IAppChargeOfferProductMapper>(container);
    Register<AppChargeOffersProvider, IAppChargeCatalog>(container);
    Register<AppChargeOfferPriceLoader, IAppChargeOfferPriceLoader>(container);
    Register<AppChargePendingCheckout>(container);
    Register<AppChargePurchaseFlow, IAppChargeCheckout>(container);
    Register<AppChargePaymentListener, Velmora::AdditionalPayment::IAdditionalPaymentListener>(container);
    Register<AppChargePurchaseReporter>(container);
    Register<AppChargeBonusProvider, IAppChargeBonusProvider>(container);
    Register<AppChargeRewardGranter>(container);
    Register<AppChargeReconciler>(container);
    Register<AppChargeFocusReconcileGate>(container);
    Register<AppChargeReconcileScheduler>(container);
    Register<AppChargePaymentProvider, Purchases::IAlternativePaymentProvider>(container);
    Register<AppChargePaymentChoiceAvailability, Purchases::IPaymentChoiceAvailability>(container);
    Register<AppChargeInitializationService, IAppChargeInitializationService>(container);
    Register<AppChargeStartup>(container);
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(
        container, "AppChargeInitPostBootStep", [](Engine::Container& c, Engine::CancellationToken) -> Engine::Task<> {
            c.Get<AppChargeStartup>().Start();
            co_return;
        });
}

}
