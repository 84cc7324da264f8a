#pragma once

#include "Engine/Drawing/Sprite.h"
#include "Engine/Interface/Graphic.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Scene/SpriteRenderer.h"

namespace Engine {

// Without a sprite, the image is a plain rectangle.
class Image : public Graphic, public IContentSize {
public:
    using Graphic::Graphic;

    std::string sprite;
    Drawing::SpriteMode mode = Drawing::SpriteMode::Sliced;
    Drawing::Blend blend = Drawing::Blend::Normal;
    Drawing::Fill fill = Drawing::Fill::Whole;
    float fillAmount = 1;
    bool keepsAspect = false;

    void SetSprite(std::string_view name);
    // Called after `sprite` was loaded from a template or changed by an animation clip.
    void AfterLoad() { SetSprite(std::string(sprite)); }
    // For sprites without an atlas. The sprite must outlive this image.
    void SetSprite(const Drawing::Sprite* picture) { m_picture = picture; }

    void Draw(Drawing::Painter& painter, Color shown) override;
    // A sliced or tiled sprite with borders only needs the size of its borders.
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
