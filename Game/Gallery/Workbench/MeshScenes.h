#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// Pictures that are drawn as meshes and need some code besides their templates.
std::vector<Scene> MeshScenes();

}
