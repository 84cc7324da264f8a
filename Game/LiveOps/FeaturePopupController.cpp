#include "Game/LiveOps/FeaturePopupController.h"

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Interface/Windows/Contracts/MenuFlowSignals.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"

namespace Game::LiveOps {

using Velmora::Memory::MemoryContextSource;
using Velmora::Windows::WindowsInstanceToken;

FeaturePopupController::FeaturePopupController(Engine::Container& services, std::string_view nameInLog)
    : FeaturePart(services), m_name(nameInLog), m_showing(Services()) {}

Task<> FeaturePopupController::WarnAlreadyShown() const {
    m_logger.Warning(m_name + " popup already shown");
    co_return;
}

Task<> FeaturePopupController::Show(Velmora::Windows::WindowId window, Velmora::Windows::AnyPayload payload,
                                    Engine::TaskSource<> closed, std::function<void()> onOpened) {
    const Engine::DisposableAction done([this] { m_popup.reset(); });
    const auto& isHome = Get<Services::Windows::MenuFlowSignals>().IsRootScreenShown;
    const auto left = isHome.Subscribe([this, wasHome = isHome.Value()](bool isStillHome) {
        if (wasHome && !isStillHome) TryClosePopupWithCompletion();
    });
    MemoryContextSource memory = Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    const auto id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(window);
    const auto token = co_await Get<Velmora::Windows::WindowsService>().ShowAsync(id, std::move(payload), memory);
    if (!token) co_return;
    if (!closed.IsDone() && onOpened) onOpened();
    co_await closed.Wait();
    m_showing.Run(Close(token, std::move(memory)));
}

Task<> FeaturePopupController::Close(WindowsInstanceToken window, [[maybe_unused]] MemoryContextSource memory) {
    co_await window.CloseAsync();
}

void FeaturePopupController::TryClosePopupWithCompletion() {
    if (m_popup) Engine::TaskSource(*m_popup).SetValue();
}

}
