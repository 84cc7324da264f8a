#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Services::Popups {

// The popup that covers a wait, such as that for the store. There is one for all who want it, in whatever state the
// application is, and the first to close it closes it for all.
class LoaderWithSpinnerPopupService : Engine::ServiceUser {
public:
    static constexpr Velmora::Windows::WindowId RegistrationId{"LoaderWithSpinner"};

    explicit LoaderWithSpinnerPopupService(Engine::Container& services);

    // These end when the popup is there, and when it is gone.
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
