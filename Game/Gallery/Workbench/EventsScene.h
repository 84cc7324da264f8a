#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// A window to use, and a list of the analytics events that it sends.
Scene EventsScene();

}
