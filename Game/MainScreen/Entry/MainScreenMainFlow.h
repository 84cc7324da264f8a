#pragma once

#include "Game/MainScreen/FlowSteps.h"
#include "Game/MainScreen/MainWindowView.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Session/MainFlow.h"

namespace Game::MainScreen {

using Services::RewardsBuffer::RewardEntry;

// Gives what was won at once, and shows how it arrives when the player has come home: coins fly to their counter, a cascade event
// collects its tokens, and the rest flies into the buttons of its events.
class MainScreenMainFlow : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // However early this ends, the player has everything, and the counters say so.
    Task<> PlayAsync(std::vector<RewardEntry> rewards, MainWindowView& view, Task<> comingHome);

    // The bar of a cascade event has tokens to collect.
    bool HasCascadeRewards(const MainWindowView& view) const;

private:
    Task<> TryRunCascadeStepAsync(const MainWindowView& view);
};

}
