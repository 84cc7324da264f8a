#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery {

// The buttons of all features at once.
Scene WidgetsScene();

}
