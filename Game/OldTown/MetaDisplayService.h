#pragma once

#include "Engine/Events/ReactiveProperty.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"

namespace Game::OldTown {

// Shows the scene that is being built below the menu, with the counters that belong to it.
class MetaDisplayService : Engine::ServiceUser {
public:
    explicit MetaDisplayService(Engine::Container& services);

    Task<> TryShowMetaAsync();
    Task<> TryHideMetaAsync();

    // The counter at the top shows the stars of the old town, for as long as the result is kept. Those that levels bring are
    // others.
    [[nodiscard]] Engine::DisposableAction CountStars();

private:
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    MetaSceneService& m_scenes = Get();
    Services::TopBar::HoodAccess m_access;
    Engine::ReactiveProperty<int32_t> m_stars;
    Engine::DisposableAction m_following;
    Engine::DisposableAction m_counting;
};

}
