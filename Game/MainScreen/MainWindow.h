#pragma once

#include "Game/Services/Economy/CoinAwardService.h"
#include "Game/Services/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Saves/UserDataService.h"
#include "Game/Services/TopBar/HoodAccessService.h"
#include "Game/Services/Windows/Contracts/MenuFlowSignals.h"
#include "Game/Services/Windows/Views/CoreViews.h"
#include "Game/Services/Windows/Window.h"

namespace Game::MainScreen {

// The screen to which the player comes home, and from which the next level starts.
class MainWindowPresenter : public Presenter<IMainWindowView> {
    using Presenter::Presenter;

    void Initialize() override {
        KeepWhileOpen(Get<Services::TopBar::HoodAccessService>().AccessFrom(WindowsNames::MainWindow));
        Run(ReceiveRewardsAsync());
        View().SetData(Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel + 1);
        On(View().PlayPressed, [this] { Get<MenuFlowSignals>().PlayRequested.Fire(); });
        On(View().SettingsPressed,
           [this]() -> Task<> { return Windows().ShowAsync(Resolve(WindowsNames::SettingsWindow)); });
    }

    // What was won in the levels.
    Task<> ReceiveRewardsAsync() {
        co_await Get<Services::RewardsBuffer::RewardsBufferService>().ClaimAllAsync();
        Get<Services::Economy::CoinAwardService>().FlushPending();
    }
};

}
