#include "Game/LiveOps/Digging/DiggingUiHelper.h"

#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::LiveOps::Digging {

using namespace Services::Windows;

Task<> DiggingUiHelper::ShowDiggingScreen(std::string placement, std::function<void()> onOpened) {
    if (!Get<DiggingService>().CanEnter()) co_return;
    co_await ShowPopupAsync(GameWindowsNames::DiggingScreen, DiggingScreenPayload{.placement = std::move(placement)},
                            std::move(onOpened));
}

Task<bool> DiggingUiHelper::TryShowTokenOfferPopup(std::string placement) {
    const auto& digging = Get<DiggingService>();
    if (!digging.IsTokenOfferEnabled() || !digging.IsRunning() || std::exchange(m_hasOffered, true)) co_return false;
    Engine::TaskSource<bool> bought;
    co_await Get<Velmora::Input::BlockableInput>().BlockWhileAppearing(Get<Velmora::Windows::StateWindows>().ShowAsync(
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::DiggingTokenOfferPopup),
        DiggingTokenOfferPayload{bought, std::move(placement), digging.TokenOfferAmount()}));
    co_return co_await bought.Wait();
}

}
