#include "Game/Services/Foundation/Time/TimeInstaller.h"

#include "Engine/Composition/ServiceUser.h"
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
    Register<InternetReachabilityProvider, IInternetReachabilityProvider>(container);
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
    Register<TimerHandler>(container);
    Register<InactivityService>(container);
    Register<InternetReachabilityPollingService>(container);
    Register<OnlineActionHandler>(container);
}

}
