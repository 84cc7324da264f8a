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
    // Of the texture, from its upper left corner (0, 0) to the lower right one (1, 1).
    Vector2 uv;
    Color color;
    // Of the table of colours, if there is one.
    float row = 0;
};

struct MeshLook {
    // Without one the mesh has plain colours.
    const Texture* texture = nullptr;
    // Recolours the texture: each row of this has the colours from where the texture is black (left) to where its red is
    // full (right).
    const Texture* table = nullptr;
    Blend blend = Blend::Normal;
};

// Whether content shows where a mask was drawn, or everywhere else.
enum class MaskSide { Inside, Outside };

// Draws a frame: takes everything in order, from the back to the front, and has the graphics card draw the parts of the
// window that look different from the last frame. A frame that looks like the last one costs next to nothing. Places are matrices from the drawn thing to the view's space.
class Painter {
public:
    // The window has to outlive its painter, and has only this one.
    explicit Painter(Window& window);
    ~Painter();

    // Starts a frame on a plain ground. The view is the window's pixels, (0, 0) in its lower left corner.
    void Begin(Color background = Colors::Black);

    // Draws what has changed. `Window::Present` shows it.
    void End();

    // From now on places are in the space that `view` leads to pixels: what a camera sees.
    void SetView(const Matrix3x2& view);

    // `sprite.Area()` is the sprite in its own size, with its pivot at the place.
    void Draw(const Sprite& sprite, const Matrix3x2& place, const Rect& area, const SpriteLook& look = {});

    void Draw(const BoxLook& box, const Matrix3x2& place, const Rect& area);

    // In the area for which it was laid out.
    void Draw(const TextLayout& text, const Matrix3x2& place, Color tint = {});

    // Triangles of any shape: three indices each.
    void Draw(std::span<const MeshVertex> vertices, std::span<const std::uint16_t> indices, const Matrix3x2& place,
              const MeshLook& look);

    // Hides what lies outside the area until the matching Pop. Clips narrow each other; turned ones act as the upright
    // rectangle around them.
    void PushClip(const Matrix3x2& place, const Rect& area);
    void PopClip();

    // What is drawn between BeginMask and EndMask stays unseen, but where it covers more than half, what follows shows,
    // until the matching PopMask. Masks narrow each other.
    void BeginMask(MaskSide side = MaskSide::Inside);
    void EndMask();
    void PopMask();

    // Whether everything that the last frame has covered could be shown at once. Until then a little of it is made ready with
    // each frame.
    bool IsPrepared() const { return m_isPrepared; }

    // The finished frame, right after End.
    Image ReadPixels();

    // Calls to the graphics card in the last frame.
    std::size_t DrawCalls() const;

private:
    void DrawClock(const Texture& page, const Matrix3x2& toPixels, const SpriteLook& look);
    void DrawLetters(const TextLayout& text, const Matrix3x2& toPixels, Color tint, const TextShadow* shadow);
    bool IsHidden(const Matrix3x2& toPixels, const Rect& area) const;
    // Changes the mask wherever it is at `level`.
    void MoveWholeMask(Masking::Action action, std::uint8_t level);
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
