#pragma once

#include "Game/MainScreen/Entry/MainEntryRewardFlow.h"
#include "Game/MainScreen/LevelStart/MainLevelStartFlow.h"

namespace Game::MainScreen {

// The state of one visit to the menu. It survives a change of tabs.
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

// Runs once each time the player comes to the menu: gives compensations, looks up the next level, pays rewards, and opens popups. A
// step that fails or hangs does not stop the others.
class MainEntryFlowController : Engine::ServiceUser {
public:
    // `view` and `levelStart` must outlive this.
    MainEntryFlowController(Engine::Container& services, MainWindowView& view, MainLevelStartFlow& levelStart);

    // The task may be cancelled at any wait. The next visit of the screen then starts from the beginning.
    Task<> RunAsync();

    // Looks up the next level again.
    void RefreshPlayButton();

    // Called when an event is ready. Does nothing after the entry, which ends with a refresh of its own.
    void RefreshWidgets() {
        if (!m_rewardFlow.IsMainFlowCompleted()) Get<Services::Widgets::MainWidgetsOrchestrator>().RefreshAll();
    }

    const MainEntryState::LevelView& Level() const { return m_level; }

private:
    Task<bool> CheckPlayingAvailabilityAndUpdateViewAsync();
    void SetDataAndUpdateView(const MainEntryState::LevelView& level);
    void ApplyLevelView(const MainEntryState::LevelView& level);
    Task<> StartFirstLevelAsync();
    // True if a popup demands an update. The backend may have raised the required version since the start of the game.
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
