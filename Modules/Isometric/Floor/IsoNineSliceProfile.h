#pragma once

#include "Engine/Objects/Component.h"
#include "Engine/Scene/Scene.h"
#include "Modules/Isometric/Floor/NineSlice.h"

namespace Velmora::Isometric::inline Floor {

// A sprite that is shifted up by `offsetY` hundredths of a unit. Templates write it as "NAME" or "NAME 12".
struct IsoNineSliceSprite {
    std::string sprite;
    float offsetY = 0;

    NineSlicePicture Find(const Engine::ISpriteSource& sprites) const;
};
bool FromText(std::string_view text, IsoNineSliceSprite& value);

// The sprites of a floor, a rug or a lawn; see NineSlicePictures.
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
