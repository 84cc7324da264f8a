#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"
#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"
#include "Game/Services/Player/Economy/EconomyInstaller.h"
#include "Game/Services/Player/Lives/LivesInstaller.h"

namespace Game::Gallery::inline StandIns {

// The device's clock is right, and the server always answers.
struct ServerStandIn : Services::Time::IServerTimeProvider,
                       Services::InternetReachability::IServerReachabilityProvider,
                       Engine::ServiceUser {
    using ServiceUser::ServiceUser;
    std::optional<Engine::UtcTime> SyncedUtcTime() const override { return Get<Engine::Frame>().Clock().UtcNow(); }
    Engine::Task<bool> UpdateServerTimeOrReturnAsync(Engine::CancellationToken) override { co_return true; }
    Engine::Task<> ForceUpdateServerTimeAsync(Engine::CancellationToken) override { co_return; }
    Engine::Task<bool> IsServerReachable(Engine::CancellationToken) override { co_return true; }
};

inline void InstallTopBarStandIns(Engine::Container& container) {
    using namespace Services::InternetReachability;
    Register<ServerStandIn, Services::Time::IServerTimeProvider, IServerReachabilityProvider>(container);
    container.Single<OnlineActionHandler>([](Engine::Container& c) {
        return std::make_unique<OnlineActionHandler>(c.Get<IInternetReachabilityProvider>(),
                                                     c.Get<IServerReachabilityProvider>(), c.Get<INoInternetPopupService>(),
                                                     c.Get<Engine::Frame>(), c.Get<Velmora::Logging::IGlobalLogger>());
    });
    Services::Economy::InstallEconomy(container);
    container.Single<Services::Time::TimerHandler>([](Engine::Container& c) {
        return std::make_unique<Services::Time::TimerHandler>(c.Get<Engine::Frame>(),
                                                              c.Get<Services::Time::IServerTimeProvider>(),
                                                              c.Get<Velmora::Lifecycle::ApplicationEventsInvoker>());
    });
    Register<Services::Notifications::NotificationRequests>(container);
    Services::Lives::InstallLives(container);
}

}
