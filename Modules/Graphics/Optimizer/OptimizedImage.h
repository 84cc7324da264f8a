#pragma once

#include "Engine/Interface/Graphic.h"
#include "Modules/Graphics/Optimizer/SpriteGridAtlas.h"

namespace Velmora::Graphics::inline Optimizer {

enum class SliceMode : uint8_t { Simple, Sliced };
ENUM_NAMES(SliceMode, Simple, Sliced)

// Shows a SpriteGridAtlas in the interface.
class OptimizedImage : public Engine::Graphic {
public:
    using Graphic::Graphic;

    // Sliced does not stretch the borders of the picture, if it has any.
    SliceMode sliceMode = SliceMode::Simple;
    // Has no effect if `sliceMode` is Sliced and the picture has borders.
    bool preserveAspect = false;
    // The width of the borders is divided by this number.
    float pixelsPerUnitMultiplier = 1;

    const SpriteGridAtlas* Atlas() const { return m_atlas; }
    // The atlas must exist until another one is set or this component is destroyed.
    void SetAtlas(const SpriteGridAtlas* atlas) { m_atlas = atlas; }
    void SetPixelsPerUnitMultiplier(float value) { pixelsPerUnitMultiplier = std::max(value, 0.01f); }
    // Gives the component the size of the picture, with one unit for each pixel.
    void SetNativeSize();

    void Draw(Engine::Drawing::Painter& painter, Color shown) override;

    RECORD(OptimizedImage);

private:
    std::vector<PicturePart> Parts() const;

    const SpriteGridAtlas* m_atlas = nullptr;
};

}
