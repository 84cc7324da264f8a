#pragma once

#include "Game/MainScreen/Entry/MainScreenMainFlow.h"

namespace Game::MainScreen {

// The part of the entry that the player watches: rewards that were won elsewhere arrive, and then what is new shows itself. Touches
// wait meanwhile, and come back however this ends.
class MainEntryRewardFlow : Engine::ServiceUser {
public:
    MainEntryRewardFlow(Engine::Container& services, MainWindowView& view) : ServiceUser(services), m_view(view) {}

    Task<> PlayAsync();
    bool IsMainFlowCompleted() const { return m_isMainFlowCompleted; }

private:
    Task<> ShowFeaturePopupsOnlyAsync();
    Task<> PlayFullMainFlowAsync();
    Task<bool> HasPopupsToShow();
    // Buttons look as before the new rewards.
    Task<> SetWidgetsLastStateAsync();
    Task<> PrepareFlightsAsync();
    // Ends when the player sees the main screen.
    Task<> ComeHomeAsync();
    [[nodiscard]] Engine::DisposableAction BlockInput();
    void Finish();

    MainWindowView& m_view;
    FlowSteps& m_steps = Get();
    Session::MainFlowPopupsOrchestrator& m_popups = Get();
    Services::Widgets::MainWidgetsOrchestrator& m_widgets = Get();
    Services::RewardsBuffer::RewardsBufferService& m_rewards = Get();
    Services::TopBar::CoinsButtonStateService& m_coinsButton = Get();
    bool m_isMainFlowCompleted = false;
};

}
