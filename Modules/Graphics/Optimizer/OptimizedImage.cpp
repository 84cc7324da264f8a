/*
 * Draws the pieces of an atlas as textured quads in a rectangle of the interface. Draw gets target
 * rectangles and texture coordinates from Parts, which picks the stretched or the sliced layout,
 * and sends one quad per piece to the painter. Parts uses the atlas without a null check, so it
 * must be tested first, as Draw does.
 */
#include "Modules/Graphics/Optimizer/OptimizedImage.h"

#include "Engine/Drawing/Painter.h"

namespace Velmora::Graphics::inline Optimizer {

RECORD_MEMBERS_OF(OptimizedImage, Graphic, "OptimizedImage", sliceMode, preserveAspect, pixelsPerUnitMultiplier)

void OptimizedImage::SetNativeSize() {
    if (!m_atlas || m_atlas->sourceSize.x <= 0 || m_atlas->sourceSize.y <= 0) return;
    Area().anchor.max = Area().anchor.min;
    Area().size = m_atlas->sourceSize;
}

std::vector<PicturePart> OptimizedImage::Parts() const {
    const Rect rect = LocalRect();
    // With a `pixelsPerUnit` of 200 and a multiplier of 1 the divisor is 2, so a border of 10
    // pixels becomes 5 units wide.
    if (sliceMode == SliceMode::Sliced && m_atlas->HasBorder()) {
        // Dividing by 100, the usual `pixelsPerUnit`, makes a border pixel one unit wide.
        return Sliced(*m_atlas, rect, m_atlas->pixelsPerUnit / 100 * std::max(pixelsPerUnitMultiplier, 0.01f));
    }
    return Stretched(*m_atlas, preserveAspect ? PreserveAspectRatio(rect, m_atlas->sourceSize, Area().pivot) : rect);
}

void OptimizedImage::Draw(Engine::Drawing::Painter& painter, Color shown) {
    if (!m_atlas || m_atlas->IsEmpty()) return;
    const Color color = EightBit(shown);
    for (const PicturePart& part : Parts()) {
        const Rect& to = part.target;
        const Vector2 from = part.lowerLeft, until = part.upperRight;
        const Engine::Drawing::MeshVertex corners[] = {{to.Min(), from, color},
                                                       {{to.x, to.Top()}, {from.x, until.y}, color},
                                                       {to.Max(), until, color},
                                                       {{to.Right(), to.y}, {until.x, from.y}, color}};
        // The corners run from the lower left over the upper left and upper right to the lower
        // right, so both triangles share the diagonal between corners 0 and 2.
        constexpr uint16_t triangles[] = {0, 1, 2, 2, 3, 0};
        painter.Draw(corners, triangles, Owner().WorldMatrix(), {.texture = part.texture});
    }
}

}
