#pragma once

#include "Game/MainScreen/Entry/MainEntryRewardFlow.h"
#include "Game/MainScreen/LevelStart/MainLevelStartFlow.h"

namespace Game::MainScreen {

// What a visit of the menu has seen, whichever tabs are opened meanwhile.
struct MainEntryState {
    struct LevelView {
        int32_t levelNumber = 1;
        bool isComingSoon = false;  // there is no level to play
        bool isContinueGame = false;
        bool hasLevelSave = false;
    };
    bool isEntryProcessed = false;
    std::optional<LevelView> levelView;
};

// Greets the player who comes home, once a visit: what is owed is given, the next level is found, what was won arrives, and what is
// new shows itself. No step holds up the player for long, and none that fails holds up the others.
class MainEntryFlowController : Engine::ServiceUser {
public:
    // Both outlive this.
    MainEntryFlowController(Engine::Container& services, MainWindowView& view, MainLevelStartFlow& levelStart);

    // Whoever holds the task may end it at any wait. The next visit of the screen then begins anew.
    Task<> RunAsync();

    // Looks again which level is next.
    void RefreshPlayButton();

    // An event is ready. The end of the greeting shows it anyway.
    void RefreshWidgets() {
        if (!m_rewardFlow.IsMainFlowCompleted()) Get<Services::Widgets::MainWidgetsOrchestrator>().RefreshAll();
    }

    const MainEntryState::LevelView& Level() const { return m_level; }

private:
    Task<bool> CheckPlayingAvailabilityAndUpdateViewAsync();
    void SetDataAndUpdateView(const MainEntryState::LevelView& level);
    void ApplyLevelView(const MainEntryState::LevelView& level);
    Task<> StartFirstLevelAsync();
    // Whoever can play has a version that was good enough at the start. The backend may have said since that it is not.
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
