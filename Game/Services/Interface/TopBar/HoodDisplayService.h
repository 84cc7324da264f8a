#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Services::TopBar {

// Opens the window of the top bar. It stays open until the application ends.
class HoodDisplayService : Engine::ServiceUser {
public:
    explicit HoodDisplayService(Engine::Container& services);

    Engine::Task<> TryShowHoodAsync();

private:
    Velmora::Memory::MemoryContextSource m_memory;
    Velmora::Windows::WindowsInstanceToken m_window;
};

}
