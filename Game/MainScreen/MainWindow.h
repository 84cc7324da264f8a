#pragma once

#include "Game/Services/Audio/AudioSourceManager.h"
#include "Game/Services/Economy/CoinAwardService.h"
#include "Game/Services/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Saves/UserDataService.h"
#include "Game/Services/TopBar/HoodAccessService.h"
#include "Game/Services/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Windows/Contracts/CoreWindows.h"
#include "Game/Services/Windows/Contracts/MenuFlowSignals.h"
#include "Game/Services/Windows/Window.h"

namespace Game::MainScreen {

struct IGameMainWindowView : IMainWindowView {
    // Where the buttons of offers and of events stand.
    virtual Object& LeftColumn() = 0;
    virtual Object& RightColumn() = 0;
};

class GameMainWindowView : public WindowView, public IGameMainWindowView {
    void SetData(int32_t level) override { m_level->Say("MainWindow/PlayLevel", {std::to_string(level)}); }
    Object& LeftColumn() override { return *m_left; }
    Object& RightColumn() override { return *m_right; }

    Control<Button> m_play{this, "Play", PlayPressed, Blocked::DuringShow};
    Control<Button> m_settings{this, "Settings", SettingsPressed, Blocked::DuringShow};
    Control<Label> m_level{this, "Level"};
    Control<Object> m_left{this, "Left"};
    Control<Object> m_right{this, "Right"};
};

// The screen to which the player comes home, and from which the next level starts.
class MainWindowPresenter : public Presenter<IGameMainWindowView> {
    using Presenter::Presenter;

    void Initialize() override {
        KeepWhileOpen(Get<Services::TopBar::HoodAccessService>().AccessFrom(WindowsNames::MainWindow));
        Run(ReceiveRewardsAsync());
        m_widgets.Attach(View().LeftColumn(), View().RightColumn());
        m_widgets.RefreshAll();
        View().SetData(Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel + 1);
        Get<Services::Audio::AudioSourceManager>().PlayMusic(Services::Audio::AudioClipType::MainBackgroundMusic);
        On(View().PlayPressed, [this] { Get<MenuFlowSignals>().PlayRequested.Fire(); });
        On(View().SettingsPressed,
           [this]() -> Task<> { return Windows().ShowAsync(Resolve(WindowsNames::SettingsWindow)); });
    }

    void Dispose() override { m_widgets.Detach(); }

    // What was won in the levels.
    Task<> ReceiveRewardsAsync() {
        co_await Get<Services::RewardsBuffer::RewardsBufferService>().ClaimAllAsync();
        Get<Services::Economy::CoinAwardService>().FlushPending();
    }

    Services::Widgets::MainWidgetsOrchestrator& m_widgets = Get();
};

}
