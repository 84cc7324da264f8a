#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// Every control, which says what was done to it.
Scene ControlsScene();

// A long list that needs few objects.
Scene RivalsScene();

// A long word in the look of every text.
Scene TextStylesScene();

// A won level whose buttons send coins to their counter.
Scene WinScene();

}
