#pragma once

#include <span>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Modules/Windows/WindowId.h"

namespace Game::Level {

using Services::LayerCommunication::GameplayStartupStep;

// A tutorial about one element of the game. It is shown only once. `shown` fires when a level contains the element, and
// `window` explains the element.
struct LevelTutorial {
    GameplayStartupStep step;
    Engine::Signal<> Services::Windows::IGameWindowView::* shown;
    Velmora::Windows::WindowId window;
};

class LevelTutorials : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    static std::span<const LevelTutorial> All();

    // Whether the tutorial is enabled and the player has not seen it yet.
    bool IsDue(GameplayStartupStep step) const;
    // Ends when the tutorial's window has opened. Returns false if it could not open.
    Engine::Task<bool> ShowAsync(GameplayStartupStep step) const;
};

}
