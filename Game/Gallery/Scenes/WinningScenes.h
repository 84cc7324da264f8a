#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// Moves that are left turn into coins, again and again.
Scene MovesToCoinsScene();
// A player who goes on to the next level gets the coins on the win screen.
Scene CoinsFlyScene();
// A won level with coins for good moves in a row.
Scene GoodMovesScene();

}
