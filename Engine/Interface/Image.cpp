#include "Engine/Interface/Image.h"

#include "Engine/Drawing/Painter.h"
#include "Engine/Interface/Interface.h"

namespace Engine {

RECORD_MEMBERS_OF(Image, Graphic, "Image", sprite, mode, blend, fill, fillAmount, keepsAspect)

void Image::OnAwake() {
    Graphic::OnAwake();
    if (!m_picture && !sprite.empty()) SetSprite(std::string(sprite));
}

void Image::SetSprite(std::string_view name) {
    sprite = name;
    m_picture = name.empty() ? nullptr : Interface().Sprites().FindSprite(name);
}

void Image::Draw(Drawing::Painter& painter, Color shown) {
    if (!m_picture) {
        if (sprite.empty()) painter.Draw(Drawing::BoxLook(shown, 0), Owner().WorldMatrix(), LocalRect());
        return;
    }
    Rect rect = LocalRect();
    if (keepsAspect) {
        const Vector2 own = m_picture->Size();
        const float scale = std::min(rect.width / own.x, rect.height / own.y);
        rect = Rect::Around(rect.Center(), own * scale);
    }
    painter.Draw(*m_picture, Owner().WorldMatrix(), rect,
                 {.tint = shown, .blend = blend, .mode = mode, .fill = fill, .fillAmount = fillAmount});
}

}
