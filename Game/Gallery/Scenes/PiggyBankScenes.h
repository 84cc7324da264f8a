#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The window of the piggy bank with different amounts of coins, and the piggy bank after a won and a lost level.
std::vector<Scene> PiggyBankScenes();

}
