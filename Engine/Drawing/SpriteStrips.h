#pragma once

#include "Engine/Drawing/Sprite.h"

#include <vector>

namespace Engine::Drawing {

// A column or row of a sprite that is stretched evenly. `from` and `to` are its ends in the area to be filled.
// `pageFrom` and `pageTo` are the texture coordinates of these ends. A sprite is drawn as one quad for each pair of a
// column and a row.
struct Strip {
    float from, to;
    float pageFrom, pageTo;
};

// Splits a sprite that fills `area` into strips. Replaces the contents of `columns` and `rows`.
void SplitSprite(const Sprite& sprite, const Rect& area, const SpriteLook& look, std::vector<Strip>& columns,
                 std::vector<Strip>& rows);

}
