#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// Pictures that are drawn as meshes, where they need more than a template.
std::vector<Scene> MeshScenes();

}
