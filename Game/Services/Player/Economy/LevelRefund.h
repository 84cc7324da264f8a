#pragma once

#include "Engine/Composition/ServiceUser.h"

#include <string>

namespace Game::Services::Economy {

// Gives the player back the used boosters, and the coins for moves and stock restores, if a level must start again
// through no fault of the player.
class LevelRefund : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Does nothing if there is no unfinished level. `source` and `placement` are for analytics.
    void Refund(const std::string& source, const std::string& placement);
};

}
