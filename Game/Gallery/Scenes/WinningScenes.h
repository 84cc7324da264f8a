#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The moves that are left turn into coins, again and again.
Scene MovesToCoinsScene();
// The coins of a won level fly to their counter on the win screen, because the player goes straight on to the next level.
Scene CoinsFlyScene();
// The win screen after a level with coins for good moves in a row.
Scene GoodMovesScene();

}
