#include "Game/Services/Time/TimeInstaller.h"

#include "Game/Services/InternetReachability/InternetReachabilityPollingService.h"
#include "Game/Services/InternetReachability/InternetReachabilityProvider.h"
#include "Game/Services/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Time/InactivityService.h"
#include "Game/Services/Time/ServerTimeAndReachabilityProvider.h"
#include "Game/Services/Time/TimerHandler.h"

namespace Game::Services::Time {

using Engine::Container;
using Velmora::Logging::IGlobalLogger;

void InstallTime(Container& container) {
    using namespace InternetReachability;
    container
        .Single<InternetReachabilityProvider>(
            [](Container& c) { return std::make_unique<InternetReachabilityProvider>(c.Get<Platform::Device>()); })
        .As<IInternetReachabilityProvider>();
    container
        .Single<ServerTimeAndReachabilityProvider>([](Container& c) {
            return std::make_unique<ServerTimeAndReachabilityProvider>(c.Get<Velmora::ServerTime::UtcServerTimeService>(),
                                                                       c.Get<IInternetReachabilityProvider>(),
                                                                       c.Get<Engine::Frame>().Clock());
        })
        .As<IServerTimeProvider, IServerReachabilityProvider>();
    container.Single<TimerHandler>([](Container& c) {
        return std::make_unique<TimerHandler>(c.Get<Engine::Frame>(), c.Get<IServerTimeProvider>(),
                                              c.Get<Velmora::Lifecycle::ApplicationEventsInvoker>());
    });
    container.Single<InactivityService>(
        [](Container& c) { return std::make_unique<InactivityService>(c.Get<Engine::Frame>()); });
    container.Single<InternetReachabilityPollingService>([](Container& c) {
        return std::make_unique<InternetReachabilityPollingService>(c.Get<IInternetReachabilityProvider>(),
                                                                    c.Get<Engine::Frame>(), c.Get<IGlobalLogger>());
    });
    container.Single<OnlineActionHandler>([](Container& c) {
        return std::make_unique<OnlineActionHandler>(c.Get<IInternetReachabilityProvider>(),
                                                     c.Get<IServerReachabilityProvider>(), c.Get<INoInternetPopupService>(),
                                                     c.Get<Engine::Frame>(), c.Get<IGlobalLogger>());
    });
}

}
