#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery {

// Every control, which says what was done to it.
Scene ControlsScene();

// A long list that needs few objects.
Scene RivalsScene();

// A long word in the look of every text.
Scene TextStylesScene();

// The offer to go on, over the level that was nearly won.
Scene OutOfMovesScene();

// A won level whose buttons send coins to their counter.
Scene WinScene();

}
