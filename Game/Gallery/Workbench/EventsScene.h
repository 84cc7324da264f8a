#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// The settings window, and a list of the analytics events that it sends while it is used.
Scene EventsScene();

}
