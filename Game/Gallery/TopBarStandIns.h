#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Game/Services/Analytics/IItemsAnalyticsService.h"
#include "Game/Services/Economy/EconomyInstaller.h"
#include "Game/Services/Time/IServerTimeProvider.h"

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
    Register<Services::Analytics::NoItemsAnalytics, Services::Analytics::IItemsAnalyticsService>(container);
    Services::Economy::InstallEconomy(container);
}

}
