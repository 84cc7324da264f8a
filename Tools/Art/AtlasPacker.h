#pragma once

#include "Engine/Assets/AtlasFile.h"
#include "Tools/Art/AtlasList.h"

#include <vector>

namespace Tools::Art {

// Lays the pictures onto as few pages as it can. The same pictures always give the same atlas.
Engine::Assets::Atlas PackAtlas(const std::vector<ListedPicture>& pictures);

}
