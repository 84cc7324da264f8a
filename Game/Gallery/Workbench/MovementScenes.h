#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// A moving coin for each easing function, to compare them.
Scene EaseScene();

// A popup that closes when a button is pressed, and opens again.
Scene PopupScene();

}
