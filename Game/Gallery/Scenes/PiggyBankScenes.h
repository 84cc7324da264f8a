#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The piggy bank with few coins, with enough coins to buy it, and full, in the classic and in the new look.
std::vector<Scene> PiggyBankScenes();

}
