#include "Game/Services/Interface/LiveOps/LiveOpsInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Interface/LiveOps/LiveOpsInitializerStep.h"

namespace Game::Services::LiveOps {

using Engine::Container;

void InstallLiveOps(Container& container) {
    Register<LiveOpsService>(container);
    Register<LiveOpsInitializerStep>(container);
}

}
