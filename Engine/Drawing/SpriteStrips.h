#pragma once

#include "Engine/Drawing/Sprite.h"

#include <vector>

namespace Engine::Drawing {

// A part of a sprite along one axis that is stretched evenly: where it begins and ends in the area to be filled, and on
// the page (0 to 1). A sprite is drawn as a quad for each pair of column and row.
struct Strip {
    float from, to;
    float pageFrom, pageTo;
};

// Replaces the contents of `columns` and `rows` by the parts of a sprite that fills `area`.
void SplitSprite(const Sprite& sprite, const Rect& area, const SpriteLook& look, std::vector<Strip>& columns,
                 std::vector<Strip>& rows);

}
