#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::RewardFlights::Bought {

// Returns the rewards in a product. Accepts the product's full id in the store or its short id.
class RewardConvertor : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    std::vector<Services::Rewards::GameRewardEntry> GetRewards(std::string_view productId) const {
        return Get<Services::Purchases::IPackContentProvider>().GetPackContent(
            Services::Purchases::TrimFullProductId(productId));
    }
};

}
