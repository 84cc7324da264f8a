#pragma once

#include "Game/MainScreen/MainWindowView.h"
#include "Game/RewardFlights/Home/RewardResolveContextBuilder.h"
#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"
#include "Game/Services/Interface/TopBar/HoodService.h"

namespace Game::MainScreen {

// Plays the flights of rewards from the main screen to their targets. Each flight starts when the last token of the
// previous flight has almost landed.
class MainRewardsQueuePlayer : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Task<> PlayAsync(std::vector<Services::RewardsBuffer::RewardEntry> rewards, MainWindowView& view);

private:
    static Task<> ResolveAsync(Services::Windows::IMainRewardItemView& item,
                               Services::Windows::MainFlowRewardResolveContext context, TaskSource<> allowNext);
};

// Tells the progress bar of the cascade event where on the main screen its rewards land.
class MainRewardTargetResolver : Engine::ServiceUser {
public:
    // Answers the requests of MainRewardTargetWorldProvider until this object is destroyed.
    MainRewardTargetResolver(Engine::Container& services, MainWindowView& view);

    Engine::Vector2 Resolve(RewardTargetId target) const;

private:
    MainWindowView& m_view;
    Engine::DisposableAction m_installed;
};

}
