#pragma once

#include <string>

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"

namespace Game::Session {

class LevelFailedPopupService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // Ends when the window is open and accepts touches. `isPaidRestoreStock` is true if the player gave up because
    // restoring the stock costs too many coins.
    Engine::Task<> ShowAsync(bool isPaidRestoreStock);
    bool ShouldShowStarterBoosterFailPopup() const;
};

// Opens a window before a level is restarted, if that costs a life or if there are boosters to choose.
class StarterBoosterFailPopupService : Engine::ServiceUser {
public:
    explicit StarterBoosterFailPopupService(Engine::Container& services);
    // Returns false if no window is needed. The caller must then restart the level. `interstitialPlacement` is the
    // placement of the ad that follows the choice of boosters. It is ignored if the restart costs a life.
    bool TryShowAsync(std::string interstitialPlacement);

private:
    Engine::ServiceTasks m_showing;
};

}
