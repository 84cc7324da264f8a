#pragma once

#include "Engine/Events/EventBinder.h"
#include "Game/MainScreen/MainWindowView.h"
#include "Game/OldTown/MetaStore.h"
#include "Game/OldTown/Scenes/MetaQuestsButtonView.h"

namespace Game::MainScreen {

// The older town on the main screen, for those who have it: its scene in place of the world behind, and the way to its quests. It
// follows what is built while the screen is open.
class OldTownAtHome : Engine::ServiceUser {
public:
    OldTownAtHome(Engine::Container& services, MainWindowView& view);

private:
    Task<> OpenQuestsAsync();
    void Show(const OldTown::MetaState& state);

    Engine::Handle<MainWindowView> m_view;
    Engine::Handle<OldTown::MetaQuestsButtonView> m_button;
    Engine::DisposableAction m_building;
    Engine::EventBinder m_events;
};

}
