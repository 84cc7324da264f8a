#include "Game/LiveOps/LiveOpsInstaller.h"

#include "Game/LiveOps/LiveOpsAnalyticsInstaller.h"
#include "Game/LiveOps/PiggyBank/PiggyBankInstaller.h"

namespace Game::LiveOps {

void InstallLiveOps(Engine::Container& container) {
    PiggyBank::InstallPiggyBank(container);
    InstallLiveOpsAnalytics(container);
}

}
