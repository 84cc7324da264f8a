#pragma once

#include <optional>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetPopupService.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Services::Popups {

// The popup that tells the player why an action is not possible now, for example because there is no network. The
// caller that opens the popup must also close it. Opening it twice, or closing it while it is not open, throws
// std::logic_error.
class NoInternetPopupService : public InternetReachability::INoInternetPopupService, Engine::ServiceUser {
public:
    static constexpr Velmora::Windows::WindowId RegistrationId{"NoInternetPopup"};

    explicit NoInternetPopupService(Engine::Container& services);

    Engine::Task<> ShowAsync(InternetReachability::NoInternetPopupPayload payload) override {
        return ShowAsync(std::move(payload), {});
    }
    // `type` is the layer of the popup. If `type` is empty, `payload.sortingLayerName` decides. If that is empty too,
    // the popup's template decides.
    Engine::Task<> ShowAsync(InternetReachability::NoInternetPopupPayload payload,
                             std::optional<Velmora::Windows::WindowType> type);
    Engine::Task<> CloseAsync() override;
    Engine::Task<> ShowStillOfflineAsync(std::string text) override;

private:
    Velmora::Windows::WindowsService& m_windows = Get();
    Velmora::Memory::MemoryContextSource m_memory;
    Velmora::Windows::WindowsInstanceToken m_window;
    bool m_isOpening = false;
};

}
