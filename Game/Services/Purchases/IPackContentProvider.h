#pragma once

#include <string_view>
#include <vector>

#include "Game/Services/Rewards/Reward.h"

namespace Game::Services::Purchases {

// Knows what is in a product; nothing if it is unknown.
class IPackContentProvider {
public:
    virtual ~IPackContentProvider() = default;
    virtual std::vector<Rewards::GameRewardEntry> GetPackContent(std::string_view packId) const = 0;
};

}
