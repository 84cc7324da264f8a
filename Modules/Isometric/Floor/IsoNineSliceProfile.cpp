#include "Modules/Isometric/Floor/IsoNineSliceProfile.h"

#include <charconv>

namespace Velmora::Isometric::inline Floor {

RECORD_MEMBERS(IsoNineSliceProfile, "IsoNineSliceProfile", cornerInset, cornerBottom, cornerRight, cornerTop, cornerLeft,
               edgeBottomRight, edgeTopLeft, edgeBottomLeft, edgeTopRight, centerTiles)

bool FromText(std::string_view text, IsoNineSliceSprite& value) {
    const size_t space = text.find(' ');
    value = {.sprite = std::string(text.substr(0, space))};
    if (space == std::string_view::npos) return !text.empty();
    const std::string_view offset = text.substr(space + 1);
    const auto result = std::from_chars(offset.data(), offset.data() + offset.size(), value.offsetY);
    return result.ec == std::errc() && result.ptr == offset.data() + offset.size();
}

NineSlicePicture IsoNineSliceSprite::Find(const Engine::ISpriteSource& sprites) const {
    return {sprite.empty() ? nullptr : sprites.FindSprite(sprite), offsetY};
}

NineSlicePictures IsoNineSliceProfile::Find(const Engine::ISpriteSource& sprites) const {
    const auto all = [&](const std::vector<IsoNineSliceSprite>& variants) {
        std::vector<NineSlicePicture> found;
        for (const auto& variant : variants) found.push_back(variant.Find(sprites));
        return found;
    };
    return {.cornerBottom = cornerBottom.Find(sprites),
            .cornerRight = cornerRight.Find(sprites),
            .cornerTop = cornerTop.Find(sprites),
            .cornerLeft = cornerLeft.Find(sprites),
            .edgeBottomRight = all(edgeBottomRight),
            .edgeTopLeft = all(edgeTopLeft),
            .edgeBottomLeft = all(edgeBottomLeft),
            .edgeTopRight = all(edgeTopRight),
            .centerTiles = all(centerTiles),
            .cornerInset = cornerInset};
}

}
