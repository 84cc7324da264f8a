#pragma once

#include "Game/MainScreen/Entry/MainScreenMainFlow.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"

namespace Game::MainScreen {

// The visible part of the entry flow: rewards fly to their counters, then popups open.
class MainEntryRewardFlow : Engine::ServiceUser {
public:
    MainEntryRewardFlow(Engine::Container& services, MainWindowView& view) : ServiceUser(services), m_view(view) {}

    Task<> PlayAsync();
    bool IsMainFlowCompleted() const { return m_isMainFlowCompleted; }
    // Whether the player has pressed "Play" during the flow, and no popup has opened since.
    bool WantsToPlay() const { return m_wantsToPlay; }

private:
    Task<> ShowFeaturePopupsOnlyAsync();
    Task<> PlayFullMainFlowAsync();
    Task<> ShowPopupsAsync(double pause);
    Task<bool> HasPopupsToShow();
    Task<> ReceiveAsync(std::vector<Services::RewardsBuffer::RewardEntry> rewards);
    // Makes the widgets show the state that they had before the new rewards, and gives them a second to do so.
    Task<> SetWidgetsLastStateAsync();
    Task<> WaitUntilVisibleAsync();
    [[nodiscard]] Engine::DisposableAction BlockInput();
    void Finish();

    MainWindowView& m_view;
    FlowSteps& m_steps = Get();
    Session::MainFlowPopupsOrchestrator& m_popups = Get();
    Services::Widgets::MainWidgetsOrchestrator& m_widgets = Get();
    Services::RewardsBuffer::RewardsBufferService& m_rewards = Get();
    Services::TopBar::CoinsButtonStateService& m_coinsButton = Get();
    bool m_isMainFlowCompleted = false;
    bool m_wantsToPlay = false;
    Engine::Subscription m_playPressed;
};

}
