#include "Game/LiveOps/LiveOpsInstaller.h"

#include "Game/LiveOps/LiveOpsAnalyticsInstaller.h"

namespace Game::LiveOps {

void InstallLiveOps(Engine::Container& container) { InstallLiveOpsAnalytics(container); }

}
