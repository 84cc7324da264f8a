#pragma once

#include "Engine/Frame/Frame.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Winning/WinStreakWinPopupFlow.h"

namespace Game::LiveOps::WinStreak {

// Explains the streak after the player has won the first key.
class WinStreakPostWinOrchestrator : public Winning::IWinStreakPostWinOrchestrator, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Task<> RunAsync(double showDelay, std::function<Task<>()> onContinue) override {
        if (Get<WinStreakService>().ShouldShowInfoPopup()) {
            auto explaining = ExplainAsync(showDelay);
            co_await explaining.Settled();  // the player can continue even if the popup fails
        }
        co_await onContinue();
    }

private:
    Task<> ExplainAsync(double showDelay) {
        co_await Get<Engine::Frame>().Seconds(showDelay);
        TaskSource<> closed;
        co_await Get<Velmora::Windows::StateWindows>().ShowAsync(
            Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::WinStreakInfoPopup),
            WinStreakInfoPopupPayload{.awaiter = closed, .source = WinStreakInfoPopupSource::WinScreen});
        co_await closed.Wait();
    }
};

}
