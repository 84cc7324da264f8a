#pragma once

#include <span>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Modules/Windows/WindowId.h"

namespace Game::Level {

using Services::LayerCommunication::GameplayStartupStep;

// Something new in a level that is explained once: who says that it is there, and which window explains it.
struct LevelTutorial {
    GameplayStartupStep step;
    Engine::Signal<> Services::Windows::IGameWindowView::* shown;
    Velmora::Windows::WindowId window;
};

class LevelTutorials : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    static std::span<const LevelTutorial> All();

    // Whether the player still has to be told.
    bool IsDue(GameplayStartupStep step) const;
    // Opens its window. Ends when it can be seen; false if it can't.
    Engine::Task<bool> ShowAsync(GameplayStartupStep step) const;
};

}
