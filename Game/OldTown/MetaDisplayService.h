#pragma once

#include "Engine/Events/ReactiveProperty.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"

namespace Game::OldTown {

// Shows the active scene of the old town behind the menu, and the star counter at the top.
class MetaDisplayService : Engine::ServiceUser {
public:
    explicit MetaDisplayService(Engine::Container& services);

    Task<> TryShowMetaAsync();
    Task<> TryHideMetaAsync();

    // Makes the star counter at the top show the stars of the old town until the result is destroyed. Without this, the
    // counter shows the stars in the player's inventory.
    [[nodiscard]] Engine::DisposableAction ShowStarsInCounter();

private:
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    MetaSceneService& m_scenes = Get();
    Services::TopBar::HoodAccess m_access;
    Engine::ReactiveProperty<int32_t> m_stars;
    Engine::DisposableAction m_following;
    Engine::DisposableAction m_counting;
};

}
