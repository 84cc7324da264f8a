#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The moves that are left turn into coins, again and again.
Scene MovesToCoinsScene();
// The coins of a won level fly to their counter. Normally they do this on the main screen. Here the next level follows at
// once, so they fly on the win screen.
Scene CoinsFlyScene();
// The win screen after a level with coins for good moves in a row.
Scene GoodMovesScene();

}
