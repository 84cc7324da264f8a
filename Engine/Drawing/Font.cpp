#include "Engine/Drawing/Font.h"

#include "Engine/Drawing/GlyphPages.h"
#include "Engine/Drawing/Outline.h"
#include "Engine/Drawing/Utf8.h"

#include <algorithm>
#include <stdexcept>

#include <hb-ot.h>
#include <hb.h>

namespace Engine::Drawing {

namespace {

// Font size in pixels at which glyph pictures are stored. When they are drawn larger, their edges stay sharp, but their
// corners become rounder. At 64, this is not visible even in large titles.
constexpr int glyphSize = 64;

struct Pen {
    Outline outline;
    float scale;

    Vector2 At(float x, float y) const { return Vector2{x, y} * scale; }
};

Pen& ToPen(void* data) { return *static_cast<Pen*>(data); }

hb_draw_funcs_t* PenFunctions() {
    using State = hb_draw_state_t;
    using Functions = hb_draw_funcs_t;
    Functions* functions = hb_draw_funcs_create();
    hb_draw_funcs_set_move_to_func(
        functions,
        [](Functions*, void* pen, State*, float x, float y, void*) { ToPen(pen).outline.MoveTo(ToPen(pen).At(x, y)); },
        nullptr, nullptr);
    hb_draw_funcs_set_line_to_func(
        functions,
        [](Functions*, void* pen, State*, float x, float y, void*) { ToPen(pen).outline.LineTo(ToPen(pen).At(x, y)); },
        nullptr, nullptr);
    hb_draw_funcs_set_quadratic_to_func(
        functions,
        [](Functions*, void* pen, State*, float controlX, float controlY, float x, float y, void*) {
            ToPen(pen).outline.CurveTo(ToPen(pen).At(controlX, controlY), ToPen(pen).At(x, y));
        },
        nullptr, nullptr);
    hb_draw_funcs_set_cubic_to_func(
        functions,
        [](Functions*, void* pen, State*, float x1, float y1, float x2, float y2, float x, float y, void*) {
            ToPen(pen).outline.CurveTo(ToPen(pen).At(x1, y1), ToPen(pen).At(x2, y2), ToPen(pen).At(x, y));
        },
        nullptr, nullptr);
    hb_draw_funcs_make_immutable(functions);
    return functions;
}

}

Font::Font(const std::filesystem::path& file, float thickening, GlyphPages& pages)
    : m_pages(pages), m_thickening(thickening) {
    hb_blob_t* data = hb_blob_create_from_file_or_fail(file.c_str());
    if (!data) throw std::runtime_error("cannot read the font " + file.string());
    hb_face_t* face = hb_face_create(data, 0);
    m_font = hb_font_create(face);
    const bool isFont = hb_face_get_glyph_count(face) > 0;
    hb_face_destroy(face);
    hb_blob_destroy(data);
    if (!isFont) {
        hb_font_destroy(m_font);
        throw std::runtime_error("not a font: " + file.string());
    }

    const float unit = 1 / static_cast<float>(hb_face_get_upem(face));
    hb_font_extents_t extents{};
    hb_font_get_h_extents(m_font, &extents);
    m_ascent = static_cast<float>(extents.ascender) * unit;
    m_descent = static_cast<float>(-extents.descender) * unit;
    m_lineHeight = m_ascent + m_descent + static_cast<float>(extents.line_gap) * unit;
    hb_position_t capitalHeight = 0;
    hb_ot_metrics_get_position_with_fallback(m_font, HB_OT_METRICS_TAG_CAP_HEIGHT, &capitalHeight);
    m_capitalHeight = static_cast<float>(capitalHeight) * unit;
}

Font::~Font() { hb_font_destroy(m_font); }

bool Font::Has(char32_t character) const {
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(m_font, character, &glyph);
}

bool Font::Has(std::string_view text) const {
    while (!text.empty()) {
        if (!Has(NextCharacter(text))) return false;
    }
    return true;
}

void Font::AddFallback(Font& font) {
    if (&font == this || std::ranges::find(m_fallbacks, &font) != m_fallbacks.end()) return;
    m_fallbacks.push_back(&font);
    ++m_version;
}

Font& Font::For(char32_t character) {
    if (Has(character)) return *this;
    const auto fallback = std::ranges::find_if(m_fallbacks, [&](Font* font) { return font->Has(character); });
    return fallback == m_fallbacks.end() ? *this : **fallback;
}

const Glyph& Font::GlyphWithId(std::uint32_t id) {
    const auto [place, isNew] = m_glyphs.try_emplace(id);
    Glyph& glyph = place->second;
    if (!isNew) return glyph;

    static hb_draw_funcs_t* const penFunctions = PenFunctions();
    Pen pen{{}, static_cast<float>(glyphSize) / static_cast<float>(hb_face_get_upem(hb_font_get_face(m_font)))};
    hb_font_get_glyph_shape(m_font, id, penFunctions, &pen);
    if (pen.outline.IsEmpty()) return glyph;

    constexpr int reach = static_cast<int>(glyphReach * glyphSize);
    const Image picture = pen.outline.Distances(reach, m_thickening * glyphSize);
    const auto [page, x, y] = m_pages.Add(picture);
    const auto part = [](int pixel) { return static_cast<float>(pixel) / GlyphPages::size; };
    const Rect area = pen.outline.Area(reach);
    glyph.page = page;
    glyph.lowerLeft = {part(x), part(y + picture.Height())};
    glyph.upperRight = {part(x + picture.Width()), part(y)};
    glyph.area = {area.x / glyphSize, area.y / glyphSize, area.width / glyphSize, area.height / glyphSize};
    return glyph;
}

}
