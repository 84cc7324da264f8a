#pragma once

#include "Engine/Composition/ServiceUser.h"

#include <string>

namespace Game::Services::Economy {

// Refunds the boosters that were used in the unfinished level, and the coins for moves and for restoring the stock.
// Call it if the level must start again through no fault of the player.
class LevelRefund : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    bool HasUnfinishedLevel() const;

    // Does nothing if there is no unfinished level.
    void Refund(const std::string& source, const std::string& placement);
};

}
