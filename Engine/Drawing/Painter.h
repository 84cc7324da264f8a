#pragma once

#include "Engine/Drawing/Box.h"
#include "Engine/Drawing/ChangedAreas.h"
#include "Engine/Drawing/DrawList.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/SpriteStrips.h"
#include "Engine/Math/Color.h"
#include "Engine/Math/Matrix3x2.h"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Engine::Drawing {

class GraphicsCard;
class TextLayout;
struct TextShadow;
class Texture;
class Window;

struct MeshVertex {
    Vector2 position;
    // Texture coordinates, from the upper left corner (0, 0) to the lower right corner (1, 1).
    Vector2 uv;
    Color color;
    // Row of `MeshLook::table`, counted from the top.
    float row = 0;
};

struct MeshLook {
    // Null for a mesh in plain colours.
    const Texture* texture = nullptr;
    // Colour table that recolours the texture, or null. The red channel of the texture selects the column of the new
    // colour, `MeshVertex::row` selects the row.
    const Texture* table = nullptr;
    Blend blend = Blend::Normal;
};

enum class MaskSide { Inside, Outside };

// In each frame, the caller draws everything again, from back to front. `End` finds the areas that have changed and
// redraws only these, so an unchanged frame costs almost nothing.
//
// `place` is always the matrix from the drawn object's own space to the view's space.
class Painter {
public:
    // A window can have only one painter.
    explicit Painter(Window& window);
    ~Painter();

    // Until `SetView` is called, the view's space is the window's pixels, with (0, 0) in the lower left corner.
    void Begin(Color background = Colors::Black);

    // Call `Window::Present` afterwards to show the frame.
    void End();

    // Sets the matrix from the view's space to window pixels, for everything that is drawn from now on.
    void SetView(const Matrix3x2& view);

    // Pass `sprite.Area()` to draw the sprite in its own size, with its pivot at the origin of `place`.
    void Draw(const Sprite& sprite, const Matrix3x2& place, const Rect& area, const SpriteLook& look = {});

    void Draw(const BoxLook& box, const Matrix3x2& place, const Rect& area);

    void Draw(const TextLayout& text, const Matrix3x2& place, Color tint = {});

    void Draw(std::span<const MeshVertex> vertices, std::span<const std::uint16_t> indices, const Matrix3x2& place,
              const MeshLook& look);

    // Nested clips intersect. A rotated area clips to its upright bounding box.
    void PushClip(const Matrix3x2& place, const Rect& area);
    void PopClip();

    // Content between BeginMask and EndMask is invisible and defines the mask: the pixels where its alpha is at least
    // 0.5. Until the matching PopMask, content is drawn only inside or only outside the mask, depending on `side`.
    // Nested masks intersect.
    void BeginMask(MaskSide side = MaskSide::Inside);
    void EndMask();
    void PopMask();

    // Whether all textures of the last frame are uploaded, including those of shapes that are hidden behind others.
    bool IsPrepared() const { return m_isPrepared; }

    // Call this right after End.
    Image ReadPixels();

    std::size_t DrawCalls() const;

private:
    void DrawSector(const Texture& page, const Matrix3x2& toPixels, const SpriteLook& look);
    void DrawLetters(const TextLayout& text, const Matrix3x2& toPixels, Color tint, const TextShadow* shadow);
    bool IsHidden(const Matrix3x2& toPixels, const Rect& area) const;
    void ShiftMaskLevel(Masking::Action action, std::uint8_t level);
    void DrawAreas(std::span<const PixelRect> areas);
    void DrawWhole();

    Window& m_window;
    std::unique_ptr<GraphicsCard> m_card;
    DrawList m_list;
    ChangedAreas m_changes;
    Color m_background;
    Matrix3x2 m_view;
    int m_width = 0;
    int m_height = 0;
    std::vector<PixelRect> m_clips;
    std::uint8_t m_maskLevel = 0;
    bool m_isPrepared = true;
    std::vector<Strip> m_columns;
    std::vector<Strip> m_rows;
};

}
