#pragma once

#include "Engine/Drawing/Sprite.h"
#include "Engine/Interface/Graphic.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Scene/SpriteRenderer.h"

namespace Engine {

// A picture of the interface, stretched to its area. Without a sprite it is a plain surface.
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
    // Shows the sprite whose name stands in the member: a clip may have changed it.
    void AfterLoad() { SetSprite(std::string(sprite)); }
    // One that belongs to no atlas. It has to outlive its use here.
    void SetSprite(const Drawing::Sprite* picture) { m_picture = picture; }

    void Draw(Drawing::Painter& painter, Color shown) override;
    // A picture wants its own size; one that can be stretched is content with its borders.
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
