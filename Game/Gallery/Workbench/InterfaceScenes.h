#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

Scene ControlsScene();
Scene LongListScene();
Scene TextStylesScene();
Scene WinScene();

}
