#include "Game/Services/Interface/Popups/NoInternetPopupService.h"

#include <stdexcept>

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"

namespace Game::Services::Popups {

using Engine::Task;

NoInternetPopupService::NoInternetPopupService(Engine::Container& services)
    : ServiceUser(services), m_memory(Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource()) {
}

Task<> NoInternetPopupService::ShowAsync(InternetReachability::NoInternetPopupPayload payload,
                                         std::optional<Velmora::Windows::WindowType> type) {
    if (m_window || m_isOpening)
        throw std::logic_error("Error open popup`" + RegistrationId.ToString() + "` is already shown");
    m_isOpening = true;
    const Engine::DisposableAction opened([this] { m_isOpening = false; });
    // The name of a sorting layer is the name of a WindowType.
    for (const auto& [name, value] : Engine::ValueTypeOf<Velmora::Windows::WindowType>.names) {
        if (!type && name == payload.sortingLayerName) type = static_cast<Velmora::Windows::WindowType>(value);
    }
    const auto id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(RegistrationId);
    m_window = co_await m_windows.ShowAsync(id, std::move(payload), m_memory, type);
    if (!m_window) throw std::runtime_error("The popup `" + RegistrationId.ToString() + "` could not be opened");
}

Task<> NoInternetPopupService::CloseAsync() {
    if (!m_window) throw std::logic_error("Error close popup. `" + RegistrationId.ToString() + "` is not shown");
    auto window = m_window;
    co_await window.CloseAsync();
    m_window = {};
}

Task<> NoInternetPopupService::ShowStillOfflineAsync(std::string text) {
    const auto bubble = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Windows::GameWindowsNames::BubbleBanner);
    const auto memory = Get<Velmora::Memory::MemoryContextRoot>().MemoryContext();
    std::string words = co_await Get<Localization::ILocalizationManager>().GetLocalizedStringAsync(std::move(text));
    co_await m_windows.ShowAsync(bubble, Windows::BubbleBannerPayload{.description = std::move(words)}, memory);
}

}
