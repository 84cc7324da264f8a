#pragma once

#include "Engine/Objects/Component.h"
#include "Engine/Scene/Scene.h"
#include "Modules/Isometric/Floor/NineSlice.h"

namespace Velmora::Isometric::inline Floor {

// "NAME" or "NAME 12": a sprite, and how many hundredths of a unit it is shifted up.
struct IsoNineSliceSprite {
    std::string sprite;
    float offsetY = 0;

    NineSlicePicture Find(const Engine::ISpriteSource& sprites) const;
};
bool FromText(std::string_view text, IsoNineSliceSprite& value);

// The pictures of a floor, a rug or a lawn: see NineSlicePictures. Any number of `IsoNineSliceRenderer`s may show them.
class IsoNineSliceProfile : public Engine::Component {
public:
    float cornerInset = 0;
    IsoNineSliceSprite cornerBottom, cornerRight, cornerTop, cornerLeft;
    std::vector<IsoNineSliceSprite> edgeBottomRight, edgeTopLeft, edgeBottomLeft, edgeTopRight;
    std::vector<IsoNineSliceSprite> centerTiles;

    NineSlicePictures Find(const Engine::ISpriteSource& sprites) const;

    RECORD(IsoNineSliceProfile);
};

}
