#pragma once

#include <vector>

#include "Engine/Composition/Container.h"
#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Events/Signal.h"
#include "Engine/Frame/Worker.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"

namespace Game::Services::Storage {

// Saves all unsaved changes when the application ends. Also saves them when it loses the focus or is paused, because
// the system may kill it after that. Each save blocks until all files are written, because there may be no further
// frame.
class SaveGuard : public Engine::EntryPoint {
public:
    using WindowEvents = Engine::Signal<const Engine::Drawing::WindowEvent&>;

    SaveGuard(std::vector<IUnsavedChanges*> services, Engine::Worker& worker, WindowEvents& windowEvents);
    ~SaveGuard() override { SaveAll(); }

    void Start() override {}

    void SaveAll();

private:
    std::vector<IUnsavedChanges*> m_services;
    Engine::Worker& m_worker;
    Engine::Subscription m_leaving;
};

}
