#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"

#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"

namespace Game::Services::Popups {

using Engine::Task;

namespace {

constexpr int TheOne = 0;  // the only key in `m_showing`, because there is only one popup

}

LoaderWithSpinnerPopupService::LoaderWithSpinnerPopupService(Engine::Container& services)
    : ServiceUser(services), m_memory(Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource()),
      m_showing(Get<Engine::Frame>().Errors()) {}

Task<> LoaderWithSpinnerPopupService::ShowAsync(Windows::LoaderWithSpinnerPayload payload) {
    if (m_window && !m_showing.IsRunning(TheOne)) co_return;
    co_await m_showing.StartOrJoin(TheOne, [&] { return Show(std::move(payload)); });
}

Task<> LoaderWithSpinnerPopupService::Show(Windows::LoaderWithSpinnerPayload payload) {
    const auto id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(RegistrationId);
    m_window = co_await m_windows.ShowAsync(id, std::move(payload), m_memory);
}

Task<> LoaderWithSpinnerPopupService::CloseAsync() {
    // If the popup is still opening, wait until it is open. Otherwise it would stay open.
    if (m_showing.IsRunning(TheOne)) co_await m_showing.StartOrJoin(TheOne, [] { return Task<>(); });
    co_await std::exchange(m_window, {}).CloseAsync();
}

}
