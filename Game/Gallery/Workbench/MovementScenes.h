#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

Scene EaseScene();
Scene PopupScene();

}
