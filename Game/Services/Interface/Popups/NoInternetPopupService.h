#pragma once

#include <optional>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetPopupService.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Services::Popups {

// The popup that says that there is no network. What its buttons do is in the payload; whoever has opened it closes it, in
// whatever state the application is then. To open it twice, or to close it when it is not there, throws std::logic_error.
class NoInternetPopupService : public InternetReachability::INoInternetPopupService, Engine::ServiceUser {
public:
    static constexpr Velmora::Windows::WindowId RegistrationId{"NoInternetPopup"};

    explicit NoInternetPopupService(Engine::Container& services);

    Engine::Task<> ShowAsync(InternetReachability::NoInternetPopupPayload payload) override {
        return ShowAsync(std::move(payload), {});
    }
    // On another layer than its own.
    Engine::Task<> ShowAsync(InternetReachability::NoInternetPopupPayload payload,
                             std::optional<Velmora::Windows::WindowType> type);
    Engine::Task<> CloseAsync() override;
    Engine::Task<> TellInVainAsync(std::string text) override;

private:
    Velmora::Windows::WindowsService& m_windows = Get();
    Velmora::Memory::MemoryContextSource m_memory;
    Velmora::Windows::WindowsInstanceToken m_window;
};

}
