#include "Engine/Scene/SpriteRenderer.h"

#include "Engine/Drawing/Painter.h"

namespace Engine {

RECORD_MEMBERS_OF(SpriteRenderer, Sorted, "SpriteRenderer", sprite, color, mode, blend, size, fill, fillAmount, mask,
                  isOutsideMask)

void SpriteRenderer::OnAwake() {
    if (!m_picture && !sprite.empty()) SetSprite(std::string(sprite));
}

void SpriteRenderer::SetSprite(std::string_view name) {
    sprite = name;
    m_picture = name.empty() ? nullptr : Scene().Sprites().FindSprite(name);
}

Rect SpriteRenderer::Bounds() const {
    if (!m_picture) return {};
    const Vector2 own = m_picture->Size();
    return Rect::Around({}, {size.x > 0 ? size.x : own.x, size.y > 0 ? size.y : own.y}, m_picture->pivot);
}

void SpriteRenderer::DrawSprite(Drawing::Painter& painter) const {
    painter.Draw(*m_picture, Owner().WorldMatrix(), Bounds(),
                 {.tint = color, .blend = blend, .mode = mode, .fill = fill, .fillAmount = fillAmount});
}

void SpriteRenderer::Draw(Drawing::Painter& painter) {
    if (!m_picture || color.a <= 0) return;
    if (!mask || !mask->m_picture) return DrawSprite(painter);
    painter.BeginMask(isOutsideMask ? Drawing::MaskSide::Outside : Drawing::MaskSide::Inside);
    mask->DrawSprite(painter);
    painter.EndMask();
    DrawSprite(painter);
    painter.PopMask();
}

}
