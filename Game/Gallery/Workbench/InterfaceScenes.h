#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// All controls, and a text that says which one was used last.
Scene ControlsScene();

// A list of 1000 rows that needs objects only for the visible ones.
Scene LongListScene();

// A long word in every text style.
Scene TextStylesScene();

// The screen of a won level. Each of its buttons lets coins fly to the coin counter.
Scene WinScene();

}
