#pragma once

#include "Engine/Interface/Graphic.h"
#include "Modules/Graphics/Optimizer/SpriteGridAtlas.h"

namespace Velmora::Graphics::inline Optimizer {

enum class SliceMode : uint8_t { Simple, Sliced };
ENUM_NAMES(SliceMode, Simple, Sliced)

// Shows a large picture of the interface that was cut into pieces, stretched over its area.
class OptimizedImage : public Engine::Graphic {
public:
    using Graphic::Graphic;

    // "Sliced" keeps the borders of the picture as they are, if it has any.
    SliceMode sliceMode = SliceMode::Simple;
    // Only for those that are not sliced.
    bool preserveAspect = false;
    // Borders are so many times narrower. 0.01 at least.
    float pixelsPerUnitMultiplier = 1;

    const SpriteGridAtlas* Atlas() const { return m_atlas; }
    // It has to outlive its use here.
    void SetAtlas(const SpriteGridAtlas* atlas) { m_atlas = atlas; }
    void SetPixelsPerUnitMultiplier(float value) { pixelsPerUnitMultiplier = std::max(value, 0.01f); }
    // Gives the area the size of the picture, a unit for each of its pixels.
    void SetNativeSize();

    void Draw(Engine::Drawing::Painter& painter, Color shown) override;

    RECORD(OptimizedImage);

private:
    std::vector<PicturePart> Parts() const;

    const SpriteGridAtlas* m_atlas = nullptr;
};

}
