#pragma once

#include "Game/MainScreen/FlowSteps.h"
#include "Game/MainScreen/MainWindowView.h"
#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Session/MainFlow.h"

namespace Game::MainScreen {

using Services::RewardsBuffer::RewardEntry;

// Shows how rewards arrive on the main screen: coins fly to their counter, the bar of a cascade event collects its
// tokens, and the other rewards fly into the widgets of their events. The player already owns all of them.
class MainScreenMainFlow : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Task<> PlayAsync(std::vector<RewardEntry> rewards, MainWindowView& view);
    // Call this if PlayAsync was cancelled. Does the rest of its work without animations: gives the prizes of the cascade
    // event, and begins the next event if this one has ended.
    Task<> SkipAsync(const MainWindowView& view);

    bool HasCascadeRewards(const MainWindowView& view) const;

private:
    Task<> TryRunCascadeStepAsync(const MainWindowView& view);
    Task<> BeginNextCascadeEventAsync();
};

}
