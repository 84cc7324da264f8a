#pragma once

#include "Engine/Drawing/Sprite.h"
#include "Engine/Objects/Reference.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

namespace Drawing {
ENUM_NAMES(SpriteMode, Simple, Sliced, Tiled)
ENUM_NAMES(Fill, Whole, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise)
ENUM_NAMES(Blend, Normal, Add)
}

// Shows a sprite at its object's place.
class SpriteRenderer : public SceneRenderer {
public:
    using SceneRenderer::SceneRenderer;

    std::string sprite;
    Color color;
    Drawing::SpriteMode mode = Drawing::SpriteMode::Simple;
    Drawing::Blend blend = Drawing::Blend::Normal;
    // 0 is the sprite's own size.
    Vector2 size;
    Drawing::Fill fill = Drawing::Fill::Whole;
    float fillAmount = 1;
    // Shows only where that other sprite covers, or only where it does not.
    Reference<SpriteRenderer> mask;
    bool isOutsideMask = false;

    void SetSprite(std::string_view name);
    // Shows the sprite whose name stands in the member: a clip may have changed it.
    void AfterLoad() { SetSprite(std::string(sprite)); }
    // One that belongs to no atlas, such as a picture that came with a level. It has to outlive its use here.
    void SetSprite(const Drawing::Sprite* picture) { m_picture = picture; }
    const Drawing::Sprite* Picture() const { return m_picture; }

    // What it covers around its object's place; empty without a sprite.
    Rect Bounds() const;

    void Draw(Drawing::Painter& painter) override;

    RECORD(SpriteRenderer);

protected:
    void OnAwake() override;

private:
    void DrawSprite(Drawing::Painter& painter) const;

    const Drawing::Sprite* m_picture = nullptr;
};

}
