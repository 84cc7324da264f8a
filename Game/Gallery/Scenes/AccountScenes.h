#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The question which of two saved games to keep. One of them is at a higher level.
Scene SaveConflictScene();

}
