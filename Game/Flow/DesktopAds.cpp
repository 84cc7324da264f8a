#include "Game/Flow/DesktopAds.h"

#include "Game/Notices/HouseAd.h"
#include "Game/Services/Trade/Ads/AdsInstaller.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Flow {

void InstallDesktopAds(Engine::Container& container, Platform::MaxStandIn::Supply supply) {
    Services::Ads::InstallAdNetworks(container);
    container
        .Single<Platform::MaxStandIn>([supply](Engine::Container& c) {
            auto networks = std::make_unique<Platform::MaxStandIn>(c.Get<Engine::Frame>());
            networks->supply = supply;
            networks->screen = [&c](bool isRewarded) { return c.Get<Notices::HouseAds>().ShowAsync(isRewarded); };
            networks->debugger = [&c] {
                c.Get<Velmora::Logging::IGlobalLogger>().Information("[Ads] This stand-in has no ad networks to debug");
            };
            return networks;
        })
        .As<Platform::MaxSdk>();
}

}
