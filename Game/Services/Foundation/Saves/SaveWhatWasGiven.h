#pragma once

#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::Saves {

// For what the player has paid for. Ends when it is on the disk, however often that has to be tried; only then whoever took the
// money may hear of it. `onFailure` hears of each attempt that fails.
Engine::Task<> SaveWhatWasGiven(UserDataService& userData, Engine::Frame& frame,
                                std::function<void(const std::string& error)> onFailure);

}
