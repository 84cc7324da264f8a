#pragma once

#include "Engine/Composition/ServiceUser.h"

#include <string>

namespace Game::Services::Economy {

// Gives back what was spent in a level that has to begin anew, though the player has done nothing wrong in it.
class LevelRefund : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Nothing if no level was left in the middle. `source` and `placement` are for the statistics.
    void GiveBack(const std::string& source, const std::string& placement);
};

}
