#pragma once

#include "Engine/Drawing/Sprite.h"

#include <vector>

namespace Engine::Drawing {

// A column or row of a sprite that is stretched evenly. `from` and `to` are its ends in the area to be filled.
// `pageFrom` and `pageTo` are the texture coordinates of these ends.
struct Strip {
    float from, to;
    float pageFrom, pageTo;
};

void SplitSprite(const Sprite& sprite, const Rect& area, const SpriteLook& look, std::vector<Strip>& columns,
                 std::vector<Strip>& rows);

}
