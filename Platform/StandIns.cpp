#include "Platform/StandIns.h"

#include "Platform/Device/Device.h"
#include "Platform/SignIn/FacebookSdk.h"
#include "Platform/SignIn/PlayGamesPlatform.h"

namespace Platform {

using Engine::Container;

void InstallStandIns(Container& container, const std::filesystem::path& dataFolder) {
    container.Single<Device>([dataFolder](Container&) { return std::make_unique<Device>(ThisDevice(dataFolder)); });
    container
        .Single<PlayGamesStandIn>([](Container& c) { return std::make_unique<PlayGamesStandIn>(c.Get<Engine::Frame>()); })
        .As<PlayGamesPlatform>();
    container.Single<FacebookStandIn>([](Container& c) { return std::make_unique<FacebookStandIn>(c.Get<Engine::Frame>()); })
        .As<FacebookSdk>();
}

}
