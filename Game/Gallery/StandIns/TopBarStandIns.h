#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"
#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"
#include "Game/Services/Player/Economy/EconomyInstaller.h"
#include "Game/Services/Player/Lives/LivesInstaller.h"

namespace Game::Gallery::inline StandIns {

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
    Register<OnlineActionHandler>(container);
    Services::Economy::InstallEconomy(container);
    Register<Services::Time::TimerHandler>(container);
    Register<Services::Notifications::NotificationRequests>(container);
    Services::Lives::InstallLives(container);
}

}
