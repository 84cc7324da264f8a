#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The shop as a page of the menu, with special packs and without.
std::vector<Scene> ShopScenes();

}
