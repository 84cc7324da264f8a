#pragma once

#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::Saves {

// Saves the player's data after a purchase, and retries until the file is written. Confirm the purchase to the store
// only when this task has ended. `onFailure` is called for each failed attempt.
Engine::Task<> SaveAfterPurchase(UserDataService& userData, Engine::Frame& frame,
                                 std::function<void(const std::string& error)> onFailure);

}
