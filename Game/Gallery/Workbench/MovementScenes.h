#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// A coin for each ease, so that they can be compared.
Scene EaseScene();

// A popup that opens, closes when it is told to, and comes back.
Scene PopupScene();

}
