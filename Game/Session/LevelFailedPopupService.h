#pragma once

#include <string>

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"

namespace Game::Session {

// Opens the window that follows a lost level. Where the player could start it with boosters, it offers these.
class LevelFailedPopupService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // Ends when the window has opened.
    Engine::Task<> ShowAsync(bool isPaidRestoreStock);
    bool ShouldShowStarterBoosterFailPopup() const;
};

// The same for whoever begins a level anew, if that has a price or there are boosters to choose.
class StarterBoosterFailPopupService : Engine::ServiceUser {
public:
    explicit StarterBoosterFailPopupService(Engine::Container& services);
    // False if there is nothing to show: the caller goes on. `interstitialPlacement` is for the advertisement that may follow.
    bool TryShowAsync(std::string interstitialPlacement);

private:
    Engine::ServiceTasks m_showing;
};

}
