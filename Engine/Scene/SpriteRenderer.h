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

class SpriteRenderer : public SceneRenderer {
public:
    using SceneRenderer::SceneRenderer;

    std::string sprite;
    Color color;
    Drawing::SpriteMode mode = Drawing::SpriteMode::Simple;
    Drawing::Blend blend = Drawing::Blend::Normal;
    // A width or height of 0 is replaced by that of the sprite.
    Vector2 size;
    Drawing::Fill fill = Drawing::Fill::Whole;
    float fillAmount = 1;
    // If set, this sprite is only visible where the sprite of `mask` covers it. With `isOutsideMask`, it is only
    // visible where the mask does not cover it.
    Reference<SpriteRenderer> mask;
    bool isOutsideMask = false;

    void SetSprite(std::string_view name);
    // Called after `sprite` was loaded from a template or changed by an animation clip.
    void AfterLoad() { SetSprite(std::string(sprite)); }
    // The sprite must outlive this renderer.
    void SetSprite(const Drawing::Sprite* picture) { m_picture = picture; }
    const Drawing::Sprite* Picture() const { return m_picture; }

    // The sprite's rectangle in the object's own space. Empty without a sprite.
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
