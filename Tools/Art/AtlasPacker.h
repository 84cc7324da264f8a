#pragma once

#include "Engine/Assets/AtlasFile.h"
#include "Tools/Art/Picture.h"

#include <span>

namespace Tools::Art {

// Lays the pictures onto as few pages as it can. The same pictures always give the same atlas.
Engine::Assets::AtlasFile PackAtlas(std::span<const Picture> pictures);

}
