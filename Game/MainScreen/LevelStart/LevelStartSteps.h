#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/MainScreen/LevelStart/ILevelStartStep.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"

namespace Game::MainScreen {

// Offers the player magnets and hammers for the next level. The window starts the level itself.
class StarterBoosterSelectionLauncher : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // False if there are none for that level.
    bool TryShow(Services::Windows::StarterBoosterSelectionPopupSource source);
};

// Asks for an advertisement on the way into a level. Whether there is one is up to the rules of advertisements.
class MainInterstitialLauncher : Engine::ServiceUser {
public:
    explicit MainInterstitialLauncher(Engine::Container& services)
        : ServiceUser(services), m_showing(Get<Engine::Frame>().Errors()) {}
    void Show();

private:
    Engine::TaskScope m_showing;
};

// Registers what comes between "Play" and the level, in its order.
void InstallLevelStart(Engine::Container& container);

}
