#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"

namespace Game::RewardFlights::Home {

class RewardItemFactory : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // Throws if the catalogue has no template for the reward.
    Engine::Task<Services::Windows::IMainRewardItemView*> CreateAsync(Services::RewardsBuffer::RewardEntry reward,
                                                                      Engine::Handle<Engine::Object> parent);
    static void Release(Services::Windows::IMainRewardItemView& view) {
        dynamic_cast<Engine::Component&>(view).Owner().Destroy();
    }
};

}
