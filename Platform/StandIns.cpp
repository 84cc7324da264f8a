#include "Platform/StandIns.h"

#include "Platform/Analytics/AppsflyerSdk.h"
#include "Platform/Analytics/FirebaseAnalyticsSdk.h"
#include "Platform/Device/Device.h"
#include "Platform/Device/UrlOpener.h"
#include "Platform/Haptics/Haptics.h"
#include "Platform/Notifications/NotificationCenter.h"
#include "Platform/SignIn/FacebookSdk.h"
#include "Platform/SignIn/PlayGamesPlatform.h"
#include "Platform/Store/StoreCountryBridge.h"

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
    container.Single<Device>([dataFolder](Container&) { return std::make_unique<Device>(ThisDevice(dataFolder)); });
    Add<DesktopUrlOpener, UrlOpener>(container);
    Add<NotificationCenterStandIn, NotificationCenter>(container);
    Add<PlayGamesStandIn, PlayGamesPlatform>(container);
    Add<FacebookStandIn, FacebookSdk>(container);
    Add<AppsflyerStandIn, AppsflyerSdk>(container);
    Add<FirebaseAnalyticsStandIn, FirebaseAnalyticsSdk>(container);
    Add<StoreCountryStandIn, StoreCountryBridge>(container);
    Add<HapticsStandIn, Haptics>(container);
}

}
