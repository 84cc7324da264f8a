#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The puzzle event at several moments, and all of its pictures.
std::vector<Scene> PuzzleEventScenes();

}
