#pragma once

#include "Engine/Drawing/Sprite.h"
#include "Engine/Interface/Graphic.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Scene/SpriteRenderer.h"

namespace Engine {

// A picture in the interface, stretched to its area. Without a sprite, it is a plain rectangle.
class Image : public Graphic, public IContentSize {
public:
    using Graphic::Graphic;

    std::string sprite;
    Drawing::SpriteMode mode = Drawing::SpriteMode::Sliced;
    Drawing::Blend blend = Drawing::Blend::Normal;
    Drawing::Fill fill = Drawing::Fill::Whole;
    float fillAmount = 1;
    // Keeps the picture's own proportions inside the area.
    bool keepsAspect = false;

    void SetSprite(std::string_view name);
    // Called after `sprite` was loaded from a template or changed by an animation clip.
    void AfterLoad() { SetSprite(std::string(sprite)); }
    // For sprites without an atlas. The sprite must outlive this image.
    void SetSprite(const Drawing::Sprite* picture) { m_picture = picture; }

    void Draw(Drawing::Painter& painter, Color shown) override;
    // Preferred size: that of the sprite. A sliced or tiled sprite with borders only needs the size of its borders.
    float ContentWidth() const override { return ContentSize().x; }
    float ContentHeight(float) const override { return ContentSize().y; }

    RECORD(Image);

protected:
    void OnAwake() override;

private:
    Vector2 ContentSize() const;

    const Drawing::Sprite* m_picture = nullptr;
};

}
