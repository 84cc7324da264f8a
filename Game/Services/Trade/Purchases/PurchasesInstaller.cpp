#include "Game/Services/Trade/Purchases/PurchasesInstaller.h"

#include "Game/Services/Foundation/Storage/StorageInstaller.h"
#include "Game/Services/Trade/Purchases/AlternativePurchaseCompletionSignal.h"
#include "Game/Services/Trade/Purchases/Contents/IPurchaseRewardProcessor.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/IPaymentChoiceAvailability.h"
#include "Game/Services/Trade/Purchases/Orders/IAPTransactionsRepository.h"
#include "Game/Services/Trade/Purchases/Orders/StorePurchaseService.h"
#include "Game/Services/Trade/Purchases/PurchaseFlow.h"
#include "Game/Services/Trade/Purchases/PurchaseOrchestrator.h"
#include "Game/Services/Trade/Purchases/PurchaseOrchestratorGate.h"
#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"

namespace Game::Services::Purchases {

using Engine::Container;
using Velmora::Logging::IGlobalLogger;

template <class Store>
static void SellThrough(Container& container) {
    container
        .Single<PurchaseOrchestratorGate>(
            [](Container& c) { return std::make_unique<PurchaseOrchestratorGate>(c, c.Get<Store>()); })
        .template As<IPurchaseOrchestrator>();
}

void InstallStore(Container& container) {
    Register<StorePurchaseService, IAPPurchaseService>(container);
    Register<PurchaseOrchestrator>(container);
    SellThrough<PurchaseOrchestrator>(container);
}

static void InstallShopAnalytics(Container& container) {
    using namespace ShopAnalytics;
    Register<StorePropertiesProvider>(container);
    Register<StorePriceProvider>(container);
    Register<PurchaseEventDeduplicator>(container);
    Register<StoreAnalytics>(container);
    Register<ShopAnalyticsService, IShopAnalyticsService>(container);
    Register<AppChargePurchaseAnalytics, IAppChargePurchaseAnalytics>(container);
}

void InstallPurchases(Container& container) {
    container.Single<IAPTransactionsDataLoader>([](Container& c) {
        return std::make_unique<IAPTransactionsDataLoader>(c.Get<Storage::IStorageService>(), c.Get<IGlobalLogger>(),
                                                           Storage::ToCrashReports(c));
    });
    Register<GivenOrdersLoader>(container);
    Register<GivenOrders, Storage::IUnsavedChanges, Deletion::IDeletionDataListener, IPackContentSearcher>(container);
    Register<IAPTransactionsRepository, Storage::IUnsavedChanges>(container);
    container.Single<CompositePurchaseRewardProcessor>([](Container& c) {
        return std::make_unique<CompositePurchaseRewardProcessor>([&c] { return c.All<IPurchaseRewardProcessor>(); },
                                                                  c.Get<Engine::Frame>().Errors());
    });
    Register<AlternativePurchaseCompletionSignal, IAlternativePurchaseCompletionSignal>(container);
    Register<IIAPPurchasesNotifier>(container);
    Register<IAPPurchaseService>(container);
    Register<IPaymentChoiceAvailability>(container);
    Register<ClosedStore>(container);
    SellThrough<ClosedStore>(container);
    Register<PurchaseFlow>(container);
    InstallShopAnalytics(container);
}

}
