#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// A window in use, and everything that analytics is told meanwhile.
Scene EventsScene();

}
