#pragma once

#include "Game/Testers/Console.h"

namespace Game::Testers {

// What testers have on top of the game: a button that can be dragged out of the way, which opens a strip with the cheats that
// they have pinned, and from there the console with all of them. It stands on the object made of "Testers/QuickCheats".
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
