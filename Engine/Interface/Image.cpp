/*
 * Looks up a sprite by name and draws it tinted into the padded area, or draws a plain box if
 * there is neither a picture nor a name. The same sprite supplies the size that layouts ask for.
 */
#include "Engine/Interface/Image.h"

#include "Engine/Drawing/Painter.h"
#include "Engine/Interface/Interface.h"

namespace Engine {

RECORD_MEMBERS_OF(Image, Graphic, "Image", sprite, mode, blend, fill, fillAmount, keepsAspect)

void Image::OnAwake() {
    Graphic::OnAwake();
    // A picture that was set by pointer before waking stays.
    if (!m_picture && !sprite.empty()) SetSprite(std::string(sprite));
}

void Image::SetSprite(std::string_view name) {
    sprite = name;
    m_picture = name.empty() ? nullptr : Interface().Sprites().FindSprite(name);
}

Vector2 Image::ContentSize() const {
    if (!m_picture) return {};
    const Insets& border = m_picture->border;
    const bool isStretched = mode != Drawing::SpriteMode::Simple && border != Insets{};
    // Borders of 10 on the left and right at 2 pixels per unit give a width of 20 / 2 = 10.
    const Vector2 own = isStretched
                            ? Vector2{border.left + border.right, border.bottom + border.top} / m_picture->pixelsPerUnit
                            : m_picture->Size();
    return own + Vector2{padding.left + padding.right, padding.bottom + padding.top};
}

void Image::Draw(Drawing::Painter& painter, Color shown) {
    if (!m_picture) {
        if (sprite.empty()) painter.Draw(Drawing::BoxLook(shown, 0), Owner().WorldMatrix(), LocalRect());
        return;
    }
    Rect rect = LocalRect();
    if (keepsAspect) {
        const Vector2 own = m_picture->Size();
        // A 100 x 50 sprite in a 200 x 200 rectangle gets min(2, 4) = 2 and covers 200 x 100.
        const float scale = std::min(rect.width / own.x, rect.height / own.y);
        rect = Rect::Around(rect.Center(), own * scale);
    }
    painter.Draw(*m_picture, Owner().WorldMatrix(), rect,
                 {.tint = shown, .blend = blend, .mode = mode, .fill = fill, .fillAmount = fillAmount});
}

}
