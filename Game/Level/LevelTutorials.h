#pragma once

#include <span>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Modules/Windows/WindowId.h"

namespace Game::Level {

using Services::LayerCommunication::GameplayStartupStep;

struct LevelTutorial {
    GameplayStartupStep step;
    Engine::Signal<> Services::Windows::IGameWindowView::* requested;
    Velmora::Windows::WindowId window;
};

class LevelTutorials : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    static std::span<const LevelTutorial> All();

    // Whether the tutorial is enabled and the save does not mark it as seen.
    bool IsDue(GameplayStartupStep step) const;
    // Ends when the tutorial's window has opened. Returns false if it could not open.
    Engine::Task<bool> ShowAsync(GameplayStartupStep step) const;
};

}
