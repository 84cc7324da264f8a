#include "Game/Services/Interface/TopBar/HoodDisplayService.h"

#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"

namespace Game::Services::TopBar {

HoodDisplayService::HoodDisplayService(Engine::Container& services)
    : ServiceUser(services), m_memory(Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource()) {
}

Engine::Task<> HoodDisplayService::TryShowHoodAsync() {
    if (m_window) co_return;
    const auto id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Windows::GameWindowsNames::Hood);
    if (auto window = co_await Get<Velmora::Windows::WindowsService>().ShowAsync(id, m_memory)) m_window = std::move(window);
}

}
