#include "Game/Session/FeaturePopups/WinStreakMainFlowPopup.h"

#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::Session::FeaturePopups {

using namespace Services::Windows;
using Engine::Task;
using Velmora::Windows::IWindowsVariantResolver;
using Velmora::Windows::StateWindows;

Task<bool> WinStreakMainFlowPopup::NeedShowAsync() {
    const auto* streak = Services().Try<Game::Services::LiveOps::IWinStreakService>();
    const auto* rewards = Services().Try<Game::Services::LiveOps::IWinStreakRewardsService>();
    m_needShowInfoPopup = streak && streak->IsPlayerInWinStreakEvent() && streak->ShouldShowInfoPopup();
    m_needShowMainScreen =
        (rewards && rewards->HasUnclaimedRewards()) || (streak && streak->IsWinStreakForceShowRequested());
    co_return m_needShowInfoPopup || m_needShowMainScreen;
}

Task<PopupShowResult> WinStreakMainFlowPopup::ShowAsync() {
    if (m_needShowInfoPopup) {
        Engine::TaskSource<> closed;
        co_await Get<StateWindows>().ShowAsync(
            Get<IWindowsVariantResolver>().Resolve(GameWindowsNames::WinStreakInfoPopup),
            WinStreakInfoPopupPayload{.awaiter = closed, .source = WinStreakInfoPopupSource::Main});
        co_await closed.Wait();
    }
    const auto result = m_needShowMainScreen ? co_await ShowMainScreen() : PopupShowResult::Shown;
    m_needShowInfoPopup = m_needShowMainScreen = false;
    co_return result;
}

Task<PopupShowResult> WinStreakMainFlowPopup::ShowMainScreen() {
    Engine::TaskSource<> closed;
    Engine::TaskSource<WinStreakMainScreenResult> chosen;
    {
        // While the win streak's screen is opening, the coins button must not open the shop.
        const auto suppression = Get<Game::Services::TopBar::CoinsButtonStateService>().PushSuppression();
        co_await Get<StateWindows>().ShowAsync(Get<IWindowsVariantResolver>().Resolve(GameWindowsNames::WinStreakMainScreen),
                                               WinStreakMainScreenPayload{.awaiter = closed, .resultAwaiter = chosen});
    }
    co_return co_await chosen.Wait() == WinStreakMainScreenResult::Play ? PopupShowResult::Stop : PopupShowResult::Shown;
}

}
