#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::LiveOps {

// Opens the popup of an offer or event, one at a time. Closes it when the offer or event ends, and when the player leaves home. An
// offer has one in Offer. An event registers its own, apart from its service: a popup may outlive the service.
class FeaturePopupController : protected FeaturePart {
public:
    // `name` is that of the offer, for the log: "Starter offer".
    FeaturePopupController(Engine::Container& services, std::string_view name);
    virtual ~FeaturePopupController() = default;

    // Ends when the popup has closed, at once if it does not open. The popup answers through the `awaiter` of its payload when
    // the player has closed it. `onOpened` is called when it has arrived: the countdown begins there.
    template <Services::Windows::AwaitablePayload TPayload>
    Task<> ShowPopupAsync(Velmora::Windows::WindowId window, TPayload payload, std::function<void()> onOpened = {}) {
        if (IsPopupOpen()) return Refuse();
        m_popup = Engine::TaskSource<>();
        payload.awaiter = *m_popup;
        return m_showing.Join(Show(window, std::move(payload), *m_popup, std::move(onOpened)));
    }
    bool IsPopupOpen() const { return m_popup.has_value(); }

    // For when the offer ends. The popup goes at once.
    virtual void TryClosePopupWithCompletion();

protected:
    Task<> Refuse() const;

private:
    Task<> Show(Velmora::Windows::WindowId window, Velmora::Windows::AnyPayload payload, Engine::TaskSource<> closed,
                std::function<void()> onOpened);
    // What the window has loaded is kept until it has gone.
    static Task<> Close(Velmora::Windows::WindowsInstanceToken window, Velmora::Memory::MemoryContextSource memory);

    const std::string m_name;
    std::optional<Engine::TaskSource<>> m_popup;  // done when it is to close
    Engine::ServiceTasks m_showing;
};

}
