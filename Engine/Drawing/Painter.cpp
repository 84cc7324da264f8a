#include "Engine/Drawing/Painter.h"

#include "Engine/Drawing/Font.h"
#include "Engine/Drawing/GraphicsCard.h"
#include "Engine/Drawing/TextLayout.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/Drawing/Window.h"

#include <algorithm>
#include <cassert>
#include <numbers>
#include <ranges>

namespace Engine::Drawing {

namespace {

std::uint32_t Packed(Color color, Blend blend) {
    // With an alpha of 0, a premultiplied colour is only added to the pixels behind it.
    return blend == Blend::Add ? color.Premultiplied() & 0x00FFFFFF : color.Premultiplied();
}

Rect ToRect(const PixelRect& rect) {
    return {static_cast<float>(rect.x), static_cast<float>(rect.y), static_cast<float>(rect.width),
            static_cast<float>(rect.height)};
}

}

Painter::Painter(Window& window) : m_window(window) {
    m_window.MakeCurrent();
    m_card = std::make_unique<GraphicsCard>();
}

// `m_card` deletes its textures and shaders from the context that is current.
Painter::~Painter() { m_window.MakeCurrent(); }

void Painter::Begin(Color background) {
    m_background = background;
    m_width = m_window.Width();
    m_height = m_window.Height();
    m_view = {};
    m_clips.clear();
    m_maskLevel = 0;
    m_list.Clear();
    m_list.SetClip({0, 0, m_width, m_height});
}

void Painter::End() {
    assert(m_clips.empty() && m_maskLevel == 0 && "a clip or mask was not popped");
    m_window.MakeCurrent();
    m_list.Measure();
    const auto changed = m_changes.Find(m_list, m_width, m_height, m_background);
    if (m_window.HasLostContent() || (!changed.empty() && !m_window.PreservesContent())) {
        DrawWhole();
    } else {
        DrawAreas(changed);
    }
    m_isPrepared = m_card->Prepare(m_list);
}

void Painter::DrawAreas(std::span<const PixelRect> areas) {
    m_card->Draw(m_list, areas, m_width, m_height, m_background);
    if (!areas.empty()) m_window.OnContentDrawn();
}

void Painter::DrawWhole() {
    const PixelRect whole{0, 0, m_width, m_height};
    DrawAreas({&whole, 1});
}

std::size_t Painter::DrawCalls() const { return m_card->DrawCalls(); }

void Painter::SetView(const Matrix3x2& view) { m_view = view; }

void Painter::Draw(const Sprite& sprite, const Matrix3x2& place, const Rect& area, const SpriteLook& look) {
    if (!sprite.texture) return;
    SplitSprite(sprite, area, look, m_columns, m_rows);
    if (m_columns.empty() || m_rows.empty()) return;
    const Matrix3x2 toPixels = m_view * place;
    if (IsHidden(toPixels,
                 Rect::Between({m_columns.front().from, m_rows.front().from}, {m_columns.back().to, m_rows.back().to}))) {
        return;
    }
    if (look.fill == Fill::Clockwise || look.fill == Fill::CounterClockwise) {
        return DrawSector(*sprite.texture, toPixels, look);
    }
    const std::uint32_t color = Packed(look.tint, look.blend);
    auto corner = m_list.AddQuads(sprite.texture, m_columns.size() * m_rows.size()).begin();
    const auto set = [&](float x, float y, float u, float v) {
        corner->position = toPixels * Vector2{x, y};
        corner->uv = {u, v};
        corner->color = color;
        ++corner;
    };
    for (const Strip& row : m_rows) {
        for (const Strip& column : m_columns) {
            set(column.from, row.from, column.pageFrom, row.pageFrom);
            set(column.to, row.from, column.pageTo, row.pageFrom);
            set(column.from, row.to, column.pageFrom, row.pageTo);
            set(column.to, row.to, column.pageTo, row.pageTo);
        }
    }
}

// Draws the sector of the picture that a clock hand passes when it turns from the top by `fillAmount` of a full circle.
void Painter::DrawSector(const Texture& page, const Matrix3x2& toPixels, const SpriteLook& look) {
    const float end = std::clamp(look.fillAmount, 0.0f, 1.0f);
    if (end == 0) return;
    const Strip column = m_columns.front(), row = m_rows.front();

    // The point where the clock hand meets the edge of a square from -1 to 1. `turn` is 1 for a full turn.
    const auto onEdge = [&](float turn) {
        const float angle = turn * 2 * std::numbers::pi_v<float>;
        const Vector2 hand{std::sin(angle), std::cos(angle)};
        const Vector2 point = hand / std::max(std::abs(hand.x), std::abs(hand.y));
        return look.fill == Fill::Clockwise ? point : Vector2{-point.x, point.y};
    };
    std::array<Vector2, 7> points{Vector2{}, onEdge(0)};
    std::size_t count = 2;
    for (const float corner : {0.125f, 0.375f, 0.625f, 0.875f}) {
        if (corner < end) points[count++] = onEdge(corner);
    }
    points[count++] = onEdge(end);

    constexpr std::uint16_t fan[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6};
    const std::span<Vertex> corners = m_list.AddTriangles(&page, count, std::span(fan).first((count - 2) * 3));
    for (std::size_t i = 0; i < count; ++i) {
        const Vector2 part = (points[i] + Vector2{1, 1}) / 2;
        corners[i].position =
            toPixels * Vector2{Math::Lerp(column.from, column.to, part.x), Math::Lerp(row.from, row.to, part.y)};
        corners[i].uv = {Math::Lerp(column.pageFrom, column.pageTo, part.x), Math::Lerp(row.pageFrom, row.pageTo, part.y)};
        corners[i].color = Packed(look.tint, look.blend);
    }
}

// A box has nine parts: four round corners, four edges and the middle. The shader calculates the alpha from the length
// of uv, which is 0 in the middle part and 1 at the edge of the box.
void Painter::Draw(const BoxLook& box, const Matrix3x2& place, const Rect& area) {
    const Matrix3x2 toPixels = m_view * place;
    const float pixel = 1 / std::max(toPixels.MeanScale(), 1e-6f);
    // A sharp edge is one pixel wide, for antialiasing.
    const float edgeWidth = std::max(box.blur, pixel);
    if (area.IsEmpty() || IsHidden(toPixels, area.Grown(edgeWidth))) return;

    const float radius = std::min(std::max(box.radius, edgeWidth / 2), std::min(area.width, area.height) / 2);
    const float outside = edgeWidth / 2;
    const float xs[] = {area.x - outside, area.x + radius, area.Right() - radius, area.Right() + outside};
    const float ys[] = {area.y - outside, area.y + radius, area.Top() - radius, area.Top() + outside};
    const float reach[] = {1 + outside / radius, 0, 0, 1 + outside / radius};

    constexpr auto indices = [] {
        std::array<std::uint16_t, 9 * 6> result{};
        std::size_t i = 0;
        for (std::uint16_t row = 0; row < 3; ++row) {
            for (std::uint16_t column = 0; column < 3; ++column) {
                const auto first = static_cast<std::uint16_t>(row * 4 + column);
                for (const int offset : {0, 1, 4, 4, 1, 5}) result[i++] = static_cast<std::uint16_t>(first + offset);
            }
        }
        return result;
    }();
    auto corner = m_list.AddTriangles(nullptr, 16, indices).begin();
    for (std::size_t row = 0; row < 4; ++row) {
        const float height = std::clamp((ys[row] - area.y) / area.height, 0.0f, 1.0f);
        const std::uint32_t color = Packed(Math::Lerp(box.bottom, box.top, height), box.blend);
        for (std::size_t column = 0; column < 4; ++column, ++corner) {
            corner->position = toPixels * Vector2{xs[column], ys[row]};
            corner->uv = {reach[column], reach[row]};
            corner->color = color;
            corner->sharpness = 2 * radius / edgeWidth;
            corner->softness = box.blur > pixel ? 1 : 0;
        }
    }
}

void Painter::Draw(const TextLayout& text, const Matrix3x2& place, Color tint) {
    const Matrix3x2 toPixels = m_view * place;
    // Letters and their shadows may extend beyond the bounds of the lines.
    if (text.m_placed.empty() || IsHidden(toPixels, text.Bounds().Grown(text.FontSize()))) return;
    for (const TextShadow& shadow : text.Style().shadows) DrawLetters(text, toPixels, tint, &shadow);
    DrawLetters(text, toPixels, tint, nullptr);
    for (const auto& placed : text.m_placed) {
        if (!placed.sprite) continue;
        const Vector2 size = placed.sprite->Size();
        Draw(*placed.sprite, place, Rect{placed.position.x, placed.position.y, placed.size * size.x / size.y, placed.size},
             {.tint = tint * placed.color});
    }
}

void Painter::DrawLetters(const TextLayout& text, const Matrix3x2& toPixels, Color tint, const TextShadow* shadow) {
    const float scale = toPixels.MeanScale();
    const float shrunk = text.FontSize() / text.Style().size;
    const Vector2 aside = shadow ? shadow->offset * shrunk : Vector2{};
    // The soft edge is 1.9 times as wide as `blur`, to look like the shadows in browsers.
    const float edgeWidth = std::max(1.0f, shadow ? shadow->blur * shrunk * 1.9f * scale : 0);
    for (const auto& placed : text.m_placed) {
        if (placed.sprite) continue;
        if (!placed.glyph) placed.glyph = &placed.font->GlyphWithId(placed.glyphId);
        const Glyph& glyph = *placed.glyph;
        if (!glyph.page) continue;

        const Color color = shadow ? tint * shadow->color.Faded(placed.color.a) : tint * placed.color;
        const Vector2 origin = placed.position + aside;
        const Vector2 lowerLeft = origin + glyph.area.Min() * placed.size;
        const Vector2 upperRight = origin + glyph.area.Max() * placed.size;
        const std::span<Vertex> corners = m_list.AddQuads(glyph.page, 1);
        for (std::size_t i = 0; i < 4; ++i) {
            const bool isRight = i % 2 == 1, isUpper = i / 2 == 1;
            corners[i].position =
                toPixels * Vector2{isRight ? upperRight.x : lowerLeft.x, isUpper ? upperRight.y : lowerLeft.y};
            corners[i].uv = {isRight ? glyph.upperRight.x : glyph.lowerLeft.x,
                             isUpper ? glyph.upperRight.y : glyph.lowerLeft.y};
            corners[i].color = color.Premultiplied();
            // At least 1: with a softer edge, the border of the glyph's picture would become visible.
            corners[i].sharpness = std::max(1.0f, 2 * Font::glyphReach * placed.size * scale / edgeWidth);
            corners[i].softness = edgeWidth > 1 ? 1 : 0;
        }
    }
}

void Painter::Draw(std::span<const MeshVertex> vertices, std::span<const std::uint16_t> indices, const Matrix3x2& place,
                   const MeshLook& look) {
    if (vertices.empty()) return;
    const auto xs = vertices | std::views::transform([](const MeshVertex& vertex) { return vertex.position.x; });
    const auto ys = vertices | std::views::transform([](const MeshVertex& vertex) { return vertex.position.y; });
    const auto [left, right] = std::ranges::minmax(xs);
    const auto [bottom, top] = std::ranges::minmax(ys);
    const Matrix3x2 toPixels = m_view * place;
    if (IsHidden(toPixels, Rect::Between({left, bottom}, {right, top}))) return;
    const Texture* table = look.texture ? look.table : nullptr;
    auto corner = m_list.AddMesh(look.texture, table, vertices.size(), indices).begin();
    for (const MeshVertex& vertex : vertices) {
        corner->position = toPixels * vertex.position;
        if (look.texture) corner->uv = vertex.uv;
        if (table) corner->row = vertex.row;
        corner->color = Packed(vertex.color, look.blend);
        ++corner;
    }
}

void Painter::PushClip(const Matrix3x2& place, const Rect& area) {
    m_clips.push_back(m_list.Clip());
    const Rect bounds = (m_view * place).Bounds(area).Intersect(ToRect(m_list.Clip()));
    const auto left = static_cast<int>(std::lround(bounds.x)), bottom = static_cast<int>(std::lround(bounds.y));
    m_list.SetClip({left, bottom, static_cast<int>(std::lround(bounds.Right())) - left,
                    static_cast<int>(std::lround(bounds.Top())) - bottom});
}

void Painter::PopClip() {
    assert(!m_clips.empty());
    m_list.SetClip(m_clips.back());
    m_clips.pop_back();
}

void Painter::BeginMask(MaskSide side) {
    if (side == MaskSide::Inside) {
        m_list.SetMasking({Masking::Action::Raise, m_maskLevel});
    } else {
        // Raise the level of all pixels, so that content is visible everywhere. The shapes that define the mask then
        // lower it where they are drawn.
        ShiftMaskLevel(Masking::Action::Raise, m_maskLevel);
        m_list.SetMasking({Masking::Action::Lower, static_cast<std::uint8_t>(m_maskLevel + 1)});
    }
}

void Painter::EndMask() { m_list.SetMasking({Masking::Action::Show, ++m_maskLevel}); }

void Painter::PopMask() {
    assert(m_maskLevel > 0);
    ShiftMaskLevel(Masking::Action::Lower, m_maskLevel);
    m_list.SetMasking({Masking::Action::Show, --m_maskLevel});
}

void Painter::ShiftMaskLevel(Masking::Action action, std::uint8_t level) {
    m_list.SetMasking({action, level});
    const std::span<Vertex> corners = m_list.AddQuads(nullptr, 1);
    for (std::size_t i = 0; i < 4; ++i) {
        corners[i].position = {i % 2 ? static_cast<float>(m_width) : 0, i / 2 ? static_cast<float>(m_height) : 0};
        corners[i].color = Colors::White.Premultiplied();
    }
}

bool Painter::IsHidden(const Matrix3x2& toPixels, const Rect& area) const {
    return !toPixels.Bounds(area).Overlaps(ToRect(m_list.Clip()));
}

Image Painter::ReadPixels() {
    m_window.MakeCurrent();
    if (!m_window.PreservesContent()) DrawWhole();
    return m_card->ReadPixels(m_width, m_height);
}

}
