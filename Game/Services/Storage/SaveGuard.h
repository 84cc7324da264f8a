#pragma once

#include <vector>

#include "Engine/Composition/Container.h"
#include "Engine/Events/Signal.h"
#include "Engine/Frame/Worker.h"
#include "Game/Services/Storage/DataServiceBase.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::Services::Storage {

// Writes what the data services still have to write, before the player may be gone for good: when the application loses the
// focus, when it is paused, and when it ends. No frame has to pass for that.
class SaveGuard : public Engine::EntryPoint, public Velmora::Lifecycle::IApplicationEventsListener {
public:
    SaveGuard(std::vector<IWaitingSaves*> services, Engine::Worker& worker, Velmora::Lifecycle::ApplicationEventsInvoker& events);
    ~SaveGuard() override { SaveAll(); }

    void Start() override {}
    Engine::Task<> OnPause(bool isPaused) override;
    Engine::Task<> OnFocus(bool hasFocus) override;

    // Returns when everything is written that can be. What cannot is logged, and waits for the next time.
    void SaveAll();

private:
    std::vector<IWaitingSaves*> m_services;
    Engine::Worker& m_worker;

    // Before the other listeners, after whom there may be no time left, and after them, if there is.
    Engine::Subscription m_first;
    Engine::Subscription m_last;
};

}
