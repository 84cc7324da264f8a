#pragma once

#include "Game/MainScreen/Entry/MainEntryRewardFlow.h"
#include "Game/MainScreen/LevelStart/MainLevelStartFlow.h"

namespace Game::MainScreen {

// This state is kept when the player changes tabs, and destroyed when the player leaves the menu.
struct MainEntryState {
    struct LevelView {
        int32_t levelNumber = 1;
        bool isComingSoon = false;  // no level to play
        bool isContinueGame = false;
        bool hasLevelSave = false;
    };
    bool isEntryProcessed = false;
    std::optional<LevelView> levelView;
};

void ShowLevelOnPlayButton(Engine::Container& services, MainWindowView& view, const MainEntryState::LevelView& level);

// The entry flow of the main screen. Each time the player comes to the menu, it gives compensations, looks up the next
// level, pays rewards and opens popups.
class MainEntryFlowController : Engine::ServiceUser {
public:
    MainEntryFlowController(Engine::Container& services, MainWindowView& view, MainLevelStartFlow& levelStart);

    // Call this each time the main screen opens. After the flow has reached its end, further calls only update the
    // "Play" button, events and offers, until the player leaves the menu.
    Task<> RunAsync();

    void RefreshPlayButton();

    // Does nothing after the entry flow has ended. A feature that becomes ready later refreshes its own widget.
    void RefreshWidgets() {
        if (!m_rewardFlow.IsMainFlowCompleted()) Get<Services::Widgets::MainWidgetsOrchestrator>().RefreshAll();
    }

    const MainEntryState::LevelView& Level() const { return m_level; }

private:
    Task<bool> CheckPlayingAvailabilityAndUpdateViewAsync();
    void SetDataAndUpdateView(const MainEntryState::LevelView& level);
    void ApplyLevelView(const MainEntryState::LevelView& level);
    Task<> StartFirstLevelAsync();
    // The loading screen has already checked the version, but maybe with an older configuration.
    Task<bool> TryShowUpdatePopup(bool isPlayable);

    MainWindowView& m_view;
    MainLevelStartFlow& m_levelStart;
    MainEntryState& m_state = Get();
    FlowSteps& m_steps = Get();
    MainEntryRewardFlow m_rewardFlow;
    MainEntryState::LevelView m_level;
    Engine::TaskScope m_refresh;
};

}
