#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery {

// Moves that are left turn into coins, again and again.
Scene MovesToCoinsScene();

}
