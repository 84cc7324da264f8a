#pragma once

#include "Game/MainScreen/MainWindowView.h"
#include "Game/RewardFlights/Home/RewardResolveContextBuilder.h"
#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"
#include "Game/Services/Interface/TopBar/HoodService.h"

namespace Game::MainScreen {

// Has rewards fly from the main screen to where they belong. The next one begins when the last token of the one before has almost
// landed.
class MainRewardsQueuePlayer : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Task<> PlayAsync(std::vector<Services::RewardsBuffer::RewardEntry> rewards, MainWindowView& view);

private:
    static Task<> ResolveAsync(Services::Windows::IMainRewardItemView& item,
                               Services::Windows::MainFlowRewardResolveContext context, TaskSource<> allowNext);
};

// Lends the places to which rewards fly on the main screen to the windows that open above it.
class MainRewardTargetResolver : Engine::ServiceUser {
public:
    // For as long as this exists.
    MainRewardTargetResolver(Engine::Container& services, MainWindowView& view);

    Engine::Vector2 Resolve(RewardTargetId target) const;

private:
    MainWindowView& m_view;
    Engine::DisposableAction m_installed;
};

}
