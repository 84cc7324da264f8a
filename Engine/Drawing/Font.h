#pragma once

#include "Engine/Math/Rect.h"

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

struct hb_font_t;

namespace Engine::Drawing {

class GlyphPages;
class Texture;

// `page` is null for glyphs without a picture, such as spaces.
struct Glyph {
    const Texture* page = nullptr;
    // Texture coordinates of the picture's corners.
    Vector2 lowerLeft, upperRight;
    // Where to draw the picture at font size 1, relative to the glyph's origin on the baseline.
    Rect area;
};

// Measures are for font size 1.
class Font {
public:
    ~Font();

    // Ignores the fallbacks.
    bool Has(char32_t character) const;
    bool Has(std::string_view text) const;

    void AddFallback(Font& font);

    // The font that draws the character: this one, or else the first fallback that has it. If no font has it, this one
    // draws a box.
    Font& For(char32_t character);

    // Increases with every new fallback, so that texts notice that they must be laid out again.
    int Version() const { return m_version; }

    float Ascent() const { return m_ascent; }
    float Descent() const { return m_descent; }
    float LineHeight() const { return m_lineHeight; }
    float CapitalHeight() const { return m_capitalHeight; }

    hb_font_t* Shaper() const { return m_font; }
    const Glyph& GlyphWithId(std::uint32_t id);

    // A glyph's picture stores the distance of each pixel from the outline. This is the largest distance that it can
    // store, at font size 1.
    static constexpr float glyphReach = 0.125f;

private:
    friend class Fonts;
    Font(const std::filesystem::path& file, float thickening, GlyphPages& pages);

    hb_font_t* m_font;
    GlyphPages& m_pages;
    float m_thickening;
    float m_ascent;
    float m_descent;
    float m_lineHeight;
    float m_capitalHeight;
    int m_version = 0;
    std::vector<Font*> m_fallbacks;
    std::unordered_map<std::uint32_t, Glyph> m_glyphs;
};

}
