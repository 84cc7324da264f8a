#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// Every kind of card in its main states. The look of the board is "classic" or "new".
Scene CardsScene(std::string look);

}
