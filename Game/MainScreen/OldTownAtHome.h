#pragma once

#include "Engine/Events/EventBinder.h"
#include "Game/MainScreen/MainWindowView.h"
#include "Game/OldTown/MetaStore.h"
#include "Game/OldTown/Scenes/MetaQuestsButtonView.h"

namespace Game::MainScreen {

// Shows the old town on the main screen: its scene replaces the background, and a button opens its quests.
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
