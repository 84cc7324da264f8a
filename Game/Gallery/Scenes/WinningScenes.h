#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The moves that are left turn into coins, again and again.
Scene MovesToCoinsScene();
// The coins of a won level fly to their counter on the win screen. The game shows this if the next level follows
// without the main screen in between.
Scene CoinsFlyScene();
// The win screen after a level with coins for good moves in a row.
Scene GoodMovesScene();

}
