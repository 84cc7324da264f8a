#pragma once

#include "Game/Testers/Console.h"

namespace Game::Testers {

// Shows a button for testers on top of the game. The button opens a strip with the pinned cheats.
class QuickCheatsOverlay : public Engine::Component, Engine::ServiceUser {
public:
    static QuickCheatsOverlay& Create(Engine::Container& services);

    explicit QuickCheatsOverlay(Engine::Container& services) : ServiceUser(services) {}
    void Initialize();

    Console& Page() { return *m_console; }
    void ShowStrip(bool isShown);

private:
    void ShowPinned();

    std::optional<Console> m_console;
    CheatRegistry& m_registry = Get();
    QuickCheatsService& m_quick = Get();
    Engine::EventBinder m_pinnedEvents;
    Engine::EventBinder m_variableEvents;
    std::vector<Engine::Subscription> m_events;
};

}
