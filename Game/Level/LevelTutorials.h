#pragma once

#include <span>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Modules/Windows/WindowId.h"

namespace Game::Level {

using Services::LayerCommunication::GameplayStartupStep;

// A tutorial that is shown once: the signal that the new thing is on the board, and the window that explains it.
struct LevelTutorial {
    GameplayStartupStep step;
    Engine::Signal<> Services::Windows::IGameWindowView::* shown;
    Velmora::Windows::WindowId window;
};

class LevelTutorials : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    static std::span<const LevelTutorial> All();

    // Whether the player has yet to see it.
    bool IsDue(GameplayStartupStep step) const;
    // Ends when its window has opened. False if it could not open.
    Engine::Task<bool> ShowAsync(GameplayStartupStep step) const;
};

}
