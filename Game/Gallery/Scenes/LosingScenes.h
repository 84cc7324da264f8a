#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The window that asks whether to give up a level, with everything that the player can lose by it.
Scene GiveUpScene();

}
