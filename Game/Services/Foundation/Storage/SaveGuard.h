#pragma once

#include <vector>

#include "Engine/Composition/Container.h"
#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Events/Signal.h"
#include "Engine/Frame/Worker.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"

namespace Game::Services::Storage {

// Writes what the data services still have to write, before the player may be gone for good: when the application loses the
// focus, when it is paused, and when it ends. No frame has to pass for that, and nobody else has to be done with it.
class SaveGuard : public Engine::EntryPoint {
public:
    using WindowEvents = Engine::Signal<const Engine::Drawing::WindowEvent&>;

    SaveGuard(std::vector<IWaitingSaves*> services, Engine::Worker& worker, WindowEvents& windowEvents);
    ~SaveGuard() override { SaveAll(); }

    void Start() override {}

    // Returns when everything is written that can be. What cannot is logged, and waits for the next time.
    void SaveAll();

private:
    std::vector<IWaitingSaves*> m_services;
    Engine::Worker& m_worker;
    Engine::Subscription m_leaving;
};

}
