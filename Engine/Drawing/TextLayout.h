#pragma once

#include "Engine/Drawing/TextStyle.h"
#include "Engine/Math/Rect.h"

#include <cstdint>
#include <limits>
#include <string>

namespace Engine::Drawing {

class Font;
struct Glyph;

// A text in its lines, ready to be drawn as often as needed.
//
// Words stay whole while there is room for them: a text first shrinks a little, then breaks at its soft hyphens (U+00AD).
// Without these it shrinks as far as its style allows, then to half of that, and only if that isn't enough either it breaks
// anywhere.
class TextLayout {
public:
    // Lays the text out in the area. Does nothing when all is as it was, so it may be called in every frame.
    void Set(std::string_view text, const TextStyle& style, const Rect& area);

    // The room that a text takes when its lines may be as long as `width`.
    static Vector2 Measure(std::string_view text, const TextStyle& style,
                           float width = std::numeric_limits<float>::infinity());

    const TextStyle& Style() const { return m_style; }

    // What the lines cover of the area, or beyond it.
    const Rect& Bounds() const { return m_bounds; }

    // The size that fits, between the style's smallest and its own.
    float FontSize() const { return m_fontSize; }
    std::size_t LineCount() const { return m_lines.size(); }

private:
    friend class Painter;

    // Where a line may end: not here, between words, at a soft hyphen, or it has to.
    enum class Break : std::uint8_t { No, Word, Hyphen, Line };

    // A letter or picture in the order of reading. Its measures are for a text of size 1.
    struct Piece {
        Font* font = nullptr;
        std::uint32_t glyph = 0;
        const Sprite* sprite = nullptr;
        float advance = 0;
        Vector2 offset;
        float scale = 1;
        Color color;
        // Invisible at the end of a line; a soft hyphen is visible only there.
        bool isBlank = false;
        bool isRightToLeft = false;
        Break breakAfter = Break::No;
    };

    struct Line {
        std::size_t first;
        std::size_t last;
    };

    // A letter or picture in its place in the area.
    struct Placed {
        Font* font;
        std::uint32_t glyphId;
        // Drawn into the page of letters when the text first appears.
        mutable const Glyph* glyph;
        const Sprite* sprite;
        Vector2 position;
        float size;
        Color color;
    };

    void ReadPieces();
    void AddPicture(const Piece& look);
    void AddLetters(const std::u32string& characters, std::size_t start, std::size_t end, const Piece& look);

    void ChooseSize();
    bool FindSize(float smallest, float largest, bool mayHyphenate);
    bool Fits(float size, bool mayHyphenate);
    bool FillLines(float width, bool mayHyphenate);
    float Width(const Line& line) const;
    float Scale(const Line& line) const;
    float LineHeight() const;
    float Height() const;
    void PlaceLines();
    void PlaceLine(const Line& line, Vector2 pen);

    std::string m_text;
    TextStyle m_style;
    int m_fontVersion = 0;
    Rect m_area;
    std::vector<Piece> m_pieces;

    float m_fontSize = 0;
    std::vector<Line> m_lines;
    std::vector<Placed> m_placed;
    Rect m_bounds;
};

}
