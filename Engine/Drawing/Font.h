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

// A letter as it lies on a page of letters. Blanks have no page.
struct Glyph {
    const Texture* page = nullptr;
    // The corners of its picture on the page, as parts of the page.
    Vector2 lowerLeft, upperRight;
    // Where the picture goes for letters of size 1, from the point where the letter starts on its line.
    Rect area;
};

// A typeface in one weight. Measures are parts of the size of the letters.
class Font {
public:
    ~Font();

    // Whether it draws this itself, without the help of its fallbacks.
    bool Has(char32_t character) const;
    bool Has(std::string_view text) const;

    // Characters that this font and its earlier fallbacks lack come from `font` from now on, also in texts that are
    // already there. A font that is a fallback already stays where it is.
    void AddFallback(Font& font);

    // The one that draws the character: this font, the first fallback that has it, or else this font with its box for
    // unknown characters.
    Font& For(char32_t character);

    // Grows with every new fallback: texts lay themselves out anew.
    int Version() const { return m_version; }

    float Ascent() const { return m_ascent; }
    float Descent() const { return m_descent; }
    float LineHeight() const { return m_lineHeight; }
    float CapitalHeight() const { return m_capitalHeight; }

    hb_font_t* Shaper() const { return m_font; }
    const Glyph& GlyphWithId(std::uint32_t id);

    // Distances from the outline, as the shader needs them: a letter of size 1 has them up to `glyphReach` on both
    // sides.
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
