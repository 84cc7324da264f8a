#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::LiveOps {

// Opens the popups of an offer or event. A popup that was opened on the main screen closes when the player leaves that
// screen.
class FeaturePopupController : protected FeaturePart {
public:
    FeaturePopupController(Engine::Container& services, std::string_view nameInLog);
    virtual ~FeaturePopupController() = default;

    // Waits until the popup starts to close. Returns early if the popup does not open. The popup completes the
    // `awaiter` in its payload when the player closes it.
    template <Services::Windows::AwaitablePayload TPayload>
    Task<> ShowPopupAsync(Velmora::Windows::WindowId window, TPayload payload, std::function<void()> onOpened = {}) {
        if (IsPopupOpen()) return WarnAlreadyShown();
        m_popup = Engine::TaskSource<>();
        payload.awaiter = *m_popup;
        return m_showing.Join(Show(window, std::move(payload), *m_popup, std::move(onOpened)));
    }
    bool IsPopupOpen() const { return m_popup.has_value(); }

    // A feature can override this, for example to close a second popup first.
    virtual void TryClosePopupWithCompletion();

protected:
    Task<> WarnAlreadyShown() const;

private:
    Task<> Show(Velmora::Windows::WindowId window, Velmora::Windows::AnyPayload payload, Engine::TaskSource<> closed,
                std::function<void()> onOpened);
    // `memory` keeps the assets of the window loaded until it has closed.
    static Task<> Close(Velmora::Windows::WindowsInstanceToken window, Velmora::Memory::MemoryContextSource memory);

    const std::string m_name;
    std::optional<Engine::TaskSource<>> m_popup;  // completed when the popup is to close
    Engine::ServiceTasks m_showing;
};

}
