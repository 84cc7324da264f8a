#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// Pictures that are drawn as meshes, where a template cannot say it all.
std::vector<Scene> MeshScenes();

}
