#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// What somebody sees who gives up a level with all that there can be to lose.
Scene GiveUpScene();

}
