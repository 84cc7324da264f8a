#include "Platform/StandIns.h"

#include "Engine/Composition/ServiceUser.h"
#include "Platform/Ads/AmazonSdk.h"
#include "Platform/Ads/MaxStandIn.h"
#include "Platform/Ads/NeftaSdk.h"
#include "Platform/Analytics/AppsflyerSdk.h"
#include "Platform/Analytics/FacebookAnalyticsSdk.h"
#include "Platform/Analytics/FirebaseAnalyticsSdk.h"
#include "Platform/CrashReports/CrashReporter.h"
#include "Platform/Device/Device.h"
#include "Platform/Device/UrlOpener.h"
#include "Platform/Haptics/Haptics.h"
#include "Platform/Notifications/DesktopNotificationCenter.h"
#include "Platform/Privacy/AdvertisingIdClient.h"
#include "Platform/Privacy/ConsentSdk.h"
#include "Platform/SignIn/FacebookSdk.h"
#include "Platform/SignIn/PlayGamesPlatform.h"
#include "Platform/Store/StoreCountryBridge.h"
#include "Platform/Store/StoreStandIn.h"
#include "Platform/WebShop/PaymentLinks.h"

namespace Platform {

using Engine::Container;

template <class StandIn, class Interface>
static void Add(Container& container) {
    container
        .Single<StandIn>([](Container& c) {
            if constexpr (std::is_constructible_v<StandIn, Engine::Frame&>) {
                return std::make_unique<StandIn>(c.Get<Engine::Frame>());
            } else {
                return std::make_unique<StandIn>();
            }
        })
        .template As<Interface>();
}

void InstallStandIns(Container& container, const std::filesystem::path& dataFolder) {
    container.Single<Device>([dataFolder](Container&) {
        auto device = std::make_unique<Device>(ThisDevice(dataFolder));
        device->network = NetworkReachability::LocalNetwork;
        return device;
    });
    container.Single<CrashReporter>(
        [dataFolder](Container&) { return std::make_unique<CrashReporter>(dataFolder / "crash-reports.txt"); });
    Add<DesktopUrlOpener, UrlOpener>(container);
    Add<NotificationCenterStandIn, NotificationCenter>(container);
    Add<PlayGamesStandIn, PlayGamesPlatform>(container);
    Add<FacebookStandIn, FacebookSdk>(container);
    Add<AppsflyerStandIn, AppsflyerSdk>(container);
    Add<FirebaseAnalyticsStandIn, FirebaseAnalyticsSdk>(container);
    Add<FacebookAnalyticsStandIn, FacebookAnalyticsSdk>(container);
    Add<ConsentStandIn, ConsentSdk>(container);
    Add<AdvertisingIdStandIn, AdvertisingIdClient>(container);
    Add<StoreCountryStandIn, StoreCountryBridge>(container);
    container
        .Single<StoreStandIn>([dataFolder](Container& c) {
            return std::make_unique<StoreStandIn>(c.Get<Engine::Frame>(), dataFolder / "Store.json");
        })
        .As<StoreController>();
    Add<MaxStandIn, MaxSdk>(container);
    Add<AmazonStandIn, AmazonSdk>(container);
    Register<NeftaStandIn, NeftaSdk>(container);
    Add<HapticsStandIn, Haptics>(container);
    Register<WebShop::AppchargeConfig>(container);
    Register<WebShop::BrowserPaymentLinks, WebShop::PaymentLinksController>(container);
}

void InstallDesktop(Container& container, const std::filesystem::path& dataFolder, BackendPlace backend) {
    InstallStandIns(container, dataFolder);
    if (backend == BackendPlace::Elsewhere) {
        container.Single<Device>([dataFolder](Container&) { return std::make_unique<Device>(ThisDevice(dataFolder)); });
    }
    container
        .Single<DesktopNotificationCenter>([dataFolder](Container& c) {
            return std::make_unique<DesktopNotificationCenter>(
                c.Get<Engine::Frame>(), c.Get<Engine::Signal<const Engine::Drawing::WindowEvent&>>(), dataFolder);
        })
        .As<NotificationCenter>();
}

}
