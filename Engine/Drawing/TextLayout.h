#pragma once

#include "Engine/Drawing/TextStyle.h"
#include "Engine/Math/Rect.h"

#include <cstdint>
#include <limits>
#include <string>

namespace Engine::Drawing {

class Font;
struct Glyph;

// If the text doesn't fit its area, these steps are tried in order:
// 1. It shrinks, but not below `TextStyle::smallestSize`.
// 2. Words are broken at soft hyphens (U+00AD). This is also done if it makes the text much larger than step 1.
// 3. It shrinks further, but not below half of `smallestSize`.
// 4. It gets `smallestSize`, and words are broken anywhere.
class TextLayout {
public:
    // Does nothing if nothing has changed, so it can be called in every frame.
    void Set(std::string_view text, const TextStyle& style, const Rect& area);

    // Width and height of the text at its full font size, with lines of up to `width`.
    static Vector2 Measure(std::string_view text, const TextStyle& style,
                           float width = std::numeric_limits<float>::infinity());

    const TextStyle& Style() const { return m_style; }

    // Larger than the area if the text doesn't fit.
    const Rect& Bounds() const { return m_bounds; }

    float FontSize() const { return m_fontSize; }
    std::size_t LineCount() const { return m_lines.size(); }

private:
    friend class Painter;

    // Whether a line can end after a piece. Word: yes, for example after a space. Hyphen: yes, at a soft hyphen, which
    // is then drawn. Line: it must end, because the text has a line break.
    enum class Break : std::uint8_t { No, Word, Hyphen, Line };

    // `advance` and `offset` are for font size 1.
    struct Piece {
        Font* font = nullptr;
        std::uint32_t glyph = 0;
        const Sprite* sprite = nullptr;
        float advance = 0;
        Vector2 offset;
        float scale = 1;
        Color color;
        bool isBlank = false;
        bool isRightToLeft = false;
        Break breakAfter = Break::No;
    };

    struct Line {
        std::size_t first;
        std::size_t last;
    };

    struct Placed {
        Font* font;
        std::uint32_t glyphId;
        // Null until the text is drawn for the first time.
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
