#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/RewardFlights/Bought/RewardItemView.h"

namespace Game::RewardFlights::Bought {

class RewardItemFactory : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // `featureId` selects the feature's own template and icons, if it has any. Throws if there is no template for the
    // reward.
    Engine::Task<RewardItemView*> CreateAsync(Services::Rewards::GameRewardEntry reward,
                                              Engine::Handle<Engine::Object> parent, std::string featureId = {});
    static void Release(RewardItemView& view) { view.Owner().Destroy(); }

private:
    std::string AmountText(const Services::Rewards::GameRewardEntry& reward) const;
};

}
