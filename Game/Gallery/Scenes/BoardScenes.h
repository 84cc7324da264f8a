#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The look of the board is "classic" or "new".
Scene CardsScene(std::string look);

}
