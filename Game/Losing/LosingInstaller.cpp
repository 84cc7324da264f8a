#include "Game/Losing/LosingInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Game/Losing/ReviveProgressLossBuilder.h"
#include "Game/Services/LiveOps/IWinStreakService.h"

namespace Game::Losing {

using namespace Services::LiveOps;

void InstallLosing(Engine::Container& container) {
    // Until there is that event, which then comes after this one.
    Register<WinStreakServiceDisabled, IWinStreakService>(container);
    Register<ReviveProgressLossBuilder, Services::Revive::IReviveProgressLossBuilder>(container);
}

}
