#pragma once

#include "Engine/Assets/AtlasFile.h"
#include "Tools/Art/Picture.h"

#include <span>

namespace Tools::Art {

// Packs the pictures onto few pages. The result depends only on the pictures and their order.
Engine::Assets::AtlasFile PackAtlas(std::span<const Picture> pictures);

}
