#pragma once

#include "Game/OldTown/Scenes/MetaSceneService.h"
#include "Game/Services/TopBar/HoodAccessService.h"

namespace Game::OldTown {

// Shows the scene that is being built below the menu, with the counters that belong to it.
class MetaDisplayService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Task<> TryShowMetaAsync();
    Task<> TryHideMetaAsync();

private:
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    MetaSceneService& m_scenes = Get();
    Services::TopBar::HoodAccess m_access;
};

}
