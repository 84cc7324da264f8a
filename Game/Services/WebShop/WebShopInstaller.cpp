#include "Game/Services/WebShop/WebShopInstaller.h"

#include "Engine/Files/Files.h"
#include "Game/Services/WebShop/AppChargeInitializationService.h"
#include "Game/Services/WebShop/AppChargePaymentProvider.h"
#include "Game/Services/WebShop/AppChargeReconcileScheduler.h"
#include "Game/Services/WebShop/AppChargeSdkEnvironmentApplier.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Services::WebShop {

using Configuration::GameplayRemoteConfigs;
using Engine::Container;
using Velmora::Logging::IGlobalLogger;

static constexpr const char* SettingsFile = "Assets/Settings/WebShop.json";

void InstallWebShop(Container& container) {
    container.Single<AppChargeSdkEnvironmentApplier>([](Container& c) {
        const std::string settings = Engine::Files::Read(SettingsFile).value_or("");
        return std::make_unique<AppChargeSdkEnvironmentApplier>(
            Engine::FromJson<AppChargeEnvironmentConfig>(settings).value_or(AppChargeEnvironmentConfig()),
            c.Get<Platform::WebShop::AppchargeConfig>(), c.Get<IGlobalLogger>());
    });
    Register<AppChargeFeatureSwitch>(container);
    Register<AppChargeAvailabilityService>(container);
    container
        .Single<AppChargeOfferProductMapper>([](Container& c) {
            return std::make_unique<AppChargeOfferProductMapper>(c.Get<GameplayRemoteConfigs>().appChargePaymentConfig);
        })
        .As<IAppChargeOfferProductMapper>();
    Register<AppChargeOffersProvider>(container);
    Register<AppChargeOfferPriceLoader, IAppChargeOfferPriceLoader>(container);
    container.Single<AppChargePendingCheckout>([](Container& c) {
        return std::make_unique<AppChargePendingCheckout>(
            c.Get<Storage::PlayerPrefsStorage>(), c.Get<Time::IServerTimeProvider>(), c.Get<Engine::Frame>().Clock(),
            c.Get<GameplayRemoteConfigs>().alternativePaymentTuning, c.Get<IGlobalLogger>());
    });
    Register<AppChargePurchaseFlow, IAppChargeCatalog, IAppChargeCheckout>(container);
    container
        .Single<AppChargePaymentListener>([](Container& c) {
            return std::make_unique<AppChargePaymentListener>(c.Get<Engine::Frame>(), c.Get<IGlobalLogger>());
        })
        .As<Velmora::AdditionalPayment::IAdditionalPaymentListener>();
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
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(container, "AppChargeInitPostBootStep",
                                                             [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                                                 c.Get<AppChargeStartup>().Start();
                                                                 co_return;
                                                             });
}

}
