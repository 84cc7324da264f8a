#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Services::Popups {

// All callers share one popup. The first call of CloseAsync closes it for all of them.
class LoaderWithSpinnerPopupService : Engine::ServiceUser {
public:
    static constexpr Velmora::Windows::WindowId RegistrationId{"LoaderWithSpinner"};

    explicit LoaderWithSpinnerPopupService(Engine::Container& services);

    // ShowAsync ends when the popup is open, CloseAsync when it has closed.
    Engine::Task<> ShowAsync(Windows::LoaderWithSpinnerPayload payload = {});
    Engine::Task<> CloseAsync();

private:
    Engine::Task<> Show(Windows::LoaderWithSpinnerPayload payload);

    Velmora::Windows::WindowsService& m_windows = Get();
    Velmora::Memory::MemoryContextSource m_memory;
    Velmora::Windows::WindowsInstanceToken m_window;
    Engine::SharedTasks<int> m_showing;
};

}
