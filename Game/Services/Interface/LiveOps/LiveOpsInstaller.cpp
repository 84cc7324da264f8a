#include "Game/Services/Interface/LiveOps/LiveOpsInstaller.h"

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Interface/LiveOps/LiveOpsInitializerStep.h"

namespace Game::Services::LiveOps {

using Engine::Container;

void InstallLiveOps(Container& container) {
    container.Single<LiveOpsService>([](Container& c) {
        return std::make_unique<LiveOpsService>(c.Get<Velmora::Logging::IGlobalLogger>(), c.Get<Engine::Frame>().Errors());
    });
    container.Single<LiveOpsInitializerStep>([](Container& c) {
        return std::make_unique<LiveOpsInitializerStep>(c.Get<LiveOpsService>(), c.Get<Configuration::LiveOpsConfig>(),
                                                        c.All<ILiveOps>());
    });
}

}
