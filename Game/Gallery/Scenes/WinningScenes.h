#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

Scene MovesToCoinsScene();
Scene CoinsFlyScene();
Scene GoodMovesScene();

}
