#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// Scenes with pictures that are drawn as meshes. Code gives them their atlases and lookup textures.
std::vector<Scene> MeshScenes();

}
