#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/RewardFlights/Bought/RewardItemView.h"

namespace Game::RewardFlights::Bought {

// Makes the picture of a reward for a window that shows several.
class RewardItemFactory : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // A feature may show a reward in its own way. Throws if the catalogue has no picture for it.
    Engine::Task<RewardItemView*> CreateAsync(Services::Rewards::GameRewardEntry reward,
                                              Engine::Handle<Engine::Object> parent, std::string featureId = {});
    static void Release(RewardItemView& view) { view.Owner().Destroy(); }

private:
    std::string AmountText(const Services::Rewards::GameRewardEntry& reward) const;
};

}
