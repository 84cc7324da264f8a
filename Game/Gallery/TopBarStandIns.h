#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Game/Services/Economy/EconomyInstaller.h"
#include "Game/Services/Lives/LivesInstaller.h"
#include "Game/Services/Notifications/LocalNotifications.h"
#include "Game/Services/Time/TimerHandler.h"

namespace Game::Gallery {

// The device's clock is right.
struct ServerTimeStandIn : Services::Time::IServerTimeProvider, Engine::ServiceUser {
    using ServiceUser::ServiceUser;
    std::optional<Engine::UtcTime> SyncedUtcTime() const override { return Get<Engine::Frame>().Clock().UtcNow(); }
    Engine::Task<> UpdateServerTimeOrReturnAsync(Engine::CancellationToken) override { co_return; }
    Engine::Task<> ForceUpdateServerTimeAsync(Engine::CancellationToken) override { co_return; }
};

inline void InstallTopBarStandIns(Engine::Container& container) {
    Register<ServerTimeStandIn, Services::Time::IServerTimeProvider>(container);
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
