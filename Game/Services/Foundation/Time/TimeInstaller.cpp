#include "Game/Services/Foundation/Time/TimeInstaller.h"

#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityPollingService.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Foundation/Time/LocalServerTimeProvider.h"
#include "Game/Services/Foundation/Time/ServerTimeAndReachabilityProvider.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"

namespace Game::Services::Time {

using Engine::Container;
using Velmora::Logging::IGlobalLogger;

static constexpr const char* SettingsFile = "Assets/Settings/ServerReachability.json";

static ServerReachabilitySettings ReadSettings() {
    ServerReachabilitySettings settings;
    if (const auto fault = Engine::OverwriteFromJson(settings, Engine::Files::Read(SettingsFile).value_or(""))) {
        throw std::runtime_error(std::string(SettingsFile) + ": " + *fault);
    }
    return settings;
}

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
                                                                       c.Get<Engine::Frame>().Clock(), ReadSettings());
        })
        .As<IServerTimeProvider, IServerReachabilityProvider>();
    container.Single<LocalServerTimeProvider>([](Container& c) {
        return std::make_unique<LocalServerTimeProvider>(c.Get<Velmora::ServerTime::LocalServerTimeService>(),
                                                         c.Get<IInternetReachabilityProvider>());
    });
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
