#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// Two games of one player, one of them further ahead.
Scene TwoGamesScene();

}
