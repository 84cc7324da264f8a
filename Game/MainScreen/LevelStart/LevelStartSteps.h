#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/MainScreen/LevelStart/ILevelStartStep.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"

namespace Game::MainScreen {

// Opens a window that offers magnets and hammers for the next level. That window starts the level itself.
class StarterBoosterSelectionLauncher : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // Returns false if neither booster is available in the next level, or if the window is not registered.
    bool TryShow(Services::Windows::StarterBoosterSelectionPopupSource source);
};

// Requests an ad at the start of a level. The ads service decides whether to show one.
class MainInterstitialLauncher : Engine::ServiceUser {
public:
    explicit MainInterstitialLauncher(Engine::Container& services)
        : ServiceUser(services), m_showing(Get<Engine::Frame>().Errors()) {}
    void Show();

private:
    Engine::TaskScope m_showing;
};

void InstallLevelStart(Engine::Container& container);

}
