#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The remaining moves of a won level turn into coins. The animation repeats.
Scene MovesToCoinsScene();
// The coins of a won level fly to their counter on the win screen. The game shows this if the next level follows
// without the main screen in between.
Scene CoinsFlyScene();
// The win screen after a level in which the player earned extra coins with good moves in a row.
Scene GoodMovesScene();

}
