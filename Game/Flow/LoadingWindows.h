#pragma once

#include "Game/Services/Ui/ProgressBarComponent.h"
#include "Game/Services/Windows/Payloads.h"
#include "Game/Services/Windows/Views/CoreViews.h"
#include "Game/Services/Windows/Window.h"

// What the player sees while something is made ready.
namespace Game::Flow {

class GameLogoWindowPresenter : public Presenter<IGameLogoWindowView> {
    using Presenter::Presenter;
};

class TransitionWindowPresenter : public Presenter<ITransitionWindowView, TransitionPayload> {
    using Presenter::Presenter;
    void Initialize() override { View().SetData(Payload().type); }
};

struct IStartupLoadingScreenView : IContract {
    virtual Task<> FillAsync(float seconds) = 0;
};

class StartupLoadingScreenView : public WindowView, public IStartupLoadingScreenView {
    Task<> FillAsync(float seconds) override {
        m_bar->progressAnimationDuration = seconds;
        m_bar->Setup(0, 100);
        co_await m_bar->ChangeProgressAsync(100);
    }
    Control<Services::Ui::ProgressBarComponent> m_bar{this, "Bar"};
};

class StartupLoadingScreenPresenter : public Presenter<IStartupLoadingScreenView, StartupLoadingScreenPayload> {
    using Presenter::Presenter;
    void Initialize() override { RunWhileOpen(View().FillAsync(Payload().durationSeconds)); }
};

// The short one, between the menu and the levels.
class LoadingScreenPresenter : public Presenter<> {
    using Presenter::Presenter;
};
class LoadingScreenView : public AnimatedWindowView, public IContract {};

}
