#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Services::TopBar {

// Opens the window of the top bar, which then stays for as long as the application runs.
class HoodDisplayService : Engine::ServiceUser {
public:
    explicit HoodDisplayService(Engine::Container& services);

    Engine::Task<> TryShowHoodAsync();

private:
    Velmora::Memory::MemoryContextSource m_memory;
    Velmora::Windows::WindowsInstanceToken m_window;
};

}
