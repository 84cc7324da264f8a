#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// All controls, and a text that says which one was used last.
Scene ControlsScene();

// A list of 1000 rows that needs objects only for the visible ones.
Scene LongListScene();

// A long word in every text style.
Scene TextStylesScene();

// A won level. Each of its buttons sends coins to their counter.
Scene WinScene();

}
