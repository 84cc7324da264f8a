#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The popup that asks which of two saved games to keep.
Scene SaveConflictScene();

}
