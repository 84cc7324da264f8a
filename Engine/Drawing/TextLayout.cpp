/*
 * Turns a text with markup into glyphs and pictures at their final positions in an area. `Set`
 * runs three steps that build on each other: `ReadPieces` shapes the text into pieces measured at
 * font size 1, `ChooseSize` looks for a font size and breaks the pieces into lines, and
 * `PlaceLines` turns the lines into positions and bounds. Because pieces don't depend on the font
 * size, many sizes can be tried without shaping again. Each try overwrites `m_lines`, and `Fits`
 * also overwrites `m_fontSize`, so the search has to end with a call that sets the wanted result.
 */
#include "Engine/Drawing/TextLayout.h"

#include "Engine/Drawing/Font.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Drawing/TextMarkup.h"

#include <algorithm>
#include <cassert>
#include <memory>
#include <ranges>

#include <hb.h>

namespace Engine::Drawing {

namespace {

constexpr char32_t softHyphen = 0xAD;

// Height of pictures in a text, as a fraction of the font size.
constexpr float pictureHeight = 1.2f;

// A text may fit its area at a larger font size if its words are hyphenated. Words stay whole if the font size without
// hyphenation is at least this fraction of the font size with hyphenation.
constexpr float smallestWhole = 0.87f;

// Includes the zero width space, the typographic spaces and the ideographic space. The figure
// space (0x2007) and the no-break space (0xA0) are left out, because lines must not end at them.
bool IsSpace(char32_t c) { return c == U' ' || c == 0x200B || (c >= 0x2000 && c <= 0x200A && c != 0x2007) || c == 0x3000; }

// Chinese and Japanese characters. They are written without spaces, so lines may end between them.
bool IsIdeograph(char32_t c) {
    // The first range also contains kana and CJK punctuation, which is why `MayBreak` has further
    // checks for these. Hangul syllables lie outside of all ranges, so Korean text breaks at its
    // spaces.
    return (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFF00 && c <= 0xFFEF) ||
           (c >= 0x20000 && c <= 0x3FFFF);
}

// Japanese writes foreign words in katakana. Lines don't end inside these words.
bool IsKatakana(char32_t c) { return c >= 0x30A0 && c <= 0x30FF; }

// False for closing brackets, punctuation, small kana and similar characters, which have to stay
// with the character before them.
bool MayStartLine(char32_t c) {
    return std::u32string_view(
               U"、。，．・：；！？）］｝〕〉》」』】”’ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ々…‥%％,.!?:;)]}")
               .find(c) == std::u32string_view::npos;
}

// False for opening brackets and quotation marks, which have to stay with the character after
// them.
bool MayEndLine(char32_t c) { return std::u32string_view(U"（［｛〔〈《「『【“‘([{").find(c) == std::u32string_view::npos; }

// A rough test: everything from 0xC0 counts, which covers accented letters and other alphabets.
// Digits don't count, so `MayBreak` keeps "10-20" on one line.
bool IsLetter(char32_t c) { return (c >= U'A' && c <= U'Z') || (c >= U'a' && c <= U'z') || c >= 0xC0; }

// `after` is 0 at the end of the text. A break comes after a space, never before it, so the space
// stays at the end of the line, where `Width` ignores it. The order of the checks matters:
// katakana also counts as ideographs, so its rule has to come before the last line.
bool MayBreak(char32_t before, char32_t after) {
    if (IsSpace(before)) return true;
    if (after == 0 || IsSpace(after)) return false;
    if (before == U'-' || before == 0x2010 || before == 0x2013 || before == 0x2014) return IsLetter(after);
    if (IsKatakana(before) && IsKatakana(after)) return false;
    return (IsIdeograph(before) || IsIdeograph(after)) && MayStartLine(after) && MayEndLine(before);
}

// Combining marks and joiners are drawn with the font of the letter before them.
bool JoinsLetterBefore(char32_t c) {
    const hb_unicode_general_category_t category = hb_unicode_general_category(hb_unicode_funcs_get_default(), c);
    return category == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK ||
           category == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK || category == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK ||
           c == 0x200C || c == 0x200D;
}

// Returns HB_SCRIPT_INVALID for characters such as digits, spaces and punctuation, which can join
// a run of any script.
hb_script_t ScriptOf(char32_t c) {
    const hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), c);
    const bool isShared = script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED || script == HB_SCRIPT_UNKNOWN;
    return isShared ? HB_SCRIPT_INVALID : script;
}

}

void TextLayout::Set(std::string_view text, const TextStyle& style, const Rect& area) {
    assert(style.font && "a text needs a font");
    // The font's version is part of the comparison, because pieces shaped with an earlier state of
    // the font can't be kept. If just the area is new, the pieces are reused, and only the size
    // and the lines are worked out again.
    const bool isSameText = text == m_text && style == m_style && style.font->Version() == m_fontVersion;
    if (isSameText && area == m_area) return;
    if (!isSameText) {
        m_text = text;
        m_style = style;
        m_fontVersion = style.font->Version();
        ReadPieces();
    }
    m_area = area;
    ChooseSize();
    PlaceLines();
}

Vector2 TextLayout::Measure(std::string_view text, const TextStyle& style, float width) {
    TextStyle plain = style;
    // Turns shrinking off, so the text is measured at `style.size`.
    plain.smallestSize = 0;
    plain.horizontal = HorizontalAlign::Left;
    plain.vertical = VerticalAlign::Top;
    TextLayout layout;
    // With a height of 0, lines of text never fit, so `ChooseSize` falls through to its last
    // resort: full size, with hyphenation, and without evening out the lines. `PlaceLines` then
    // adds up the height that these lines really need.
    layout.Set(text, plain, {0, 0, width, 0});
    return layout.m_bounds.Size();
}

// Splits the text into runs with the same look, font and script, and creates their pieces. HarfBuzz can only shape text
// of one font and one script at a time.
void TextLayout::ReadPieces() {
    m_pieces.clear();
    const auto [characters, spans] = ReadMarkup(m_text, m_style);
    for (std::size_t i = 0; i < spans.size(); ++i) {
        const std::size_t end = i + 1 < spans.size() ? spans[i + 1].start : characters.size();
        Piece look{.sprite = spans[i].sprite,
                   .scale = spans[i].scale,
                   .color = spans[i].color ? spans[i].color->Faded(m_style.color.a) : m_style.color};
        // A picture becomes a single piece, and the characters of its span are skipped.
        if (look.sprite) {
            AddPicture(look);
            continue;
        }
        for (std::size_t start = spans[i].start; start < end;) {
            if (characters[start] < U' ') {
                // The piece for a line break keeps the scale, because an empty line gets its
                // height from it. Other control characters are dropped.
                if (characters[start] == U'\n')
                    m_pieces.push_back({.scale = look.scale, .isBlank = true, .breakAfter = Break::Line});
                ++start;
                continue;
            }
            look.font = &m_style.font->For(characters[start]);
            hb_script_t script = ScriptOf(characters[start]);
            std::size_t next = start + 1;
            // Extends the run until a control character, another font or another script. A run
            // that starts with shared characters takes the first real script it meets: "12 где" is
            // one Cyrillic run, while "abc где" splits before "г", and the space stays with the
            // Latin letters.
            for (; next < end && characters[next] >= U' '; ++next) {
                if (JoinsLetterBefore(characters[next])) continue;
                const hb_script_t nextScript = ScriptOf(characters[next]);
                if (&m_style.font->For(characters[next]) != look.font) break;
                if (nextScript != HB_SCRIPT_INVALID && script != HB_SCRIPT_INVALID && nextScript != script) break;
                if (script == HB_SCRIPT_INVALID) script = nextScript;
            }
            AddLetters(characters, start, next, look);
            start = next;
        }
    }
}

void TextLayout::AddPicture(const Piece& look) {
    Piece& piece = m_pieces.emplace_back(look);
    const Vector2 size = look.sprite->Size();
    piece.color = Colors::White.WithAlpha(m_style.color.a);
    // The height is fixed and the width follows from the sprite's proportions: a sprite of 64 x 32
    // pixels at scale 1 advances by 1.2 * 2 = 2.4 font sizes.
    piece.advance = pictureHeight * size.x / size.y * look.scale;
    // Centres the picture on the capital letters. With capitals 0.7 high, it reaches from -0.25 to
    // 0.95 around the baseline, and both centres are at 0.35.
    piece.offset.y = (m_style.font->CapitalHeight() - pictureHeight) / 2 * look.scale;
}

void TextLayout::AddLetters(const std::u32string& characters, std::size_t start, std::size_t end, const Piece& look) {
    hb_font_t* font = look.font->Shaper();
    // Converts font units to fractions of the font size, including the scale from the markup.
    const float unit = look.scale / static_cast<float>(hb_face_get_upem(hb_font_get_face(font)));

    const std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> buffer(hb_buffer_create(), &hb_buffer_destroy);
    // HarfBuzz gets the whole text and the range to shape. It can then take the neighbouring
    // characters into account, and the clusters it returns are indices into `characters`, which
    // the loop below relies on.
    hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const std::uint32_t*>(characters.data()),
                        static_cast<int>(characters.size()), static_cast<unsigned>(start), static_cast<int>(end - start));
    // Has to come before the guess, which would otherwise fill in the language of the process's
    // locale.
    hb_buffer_set_language(buffer.get(), hb_language_from_string("en", 2));
    hb_buffer_guess_segment_properties(buffer.get());
    // Letter spacing turns ligatures off, because a ligature is a single glyph and can't be spaced.
    const hb_feature_t apart{HB_TAG('l', 'i', 'g', 'a'), 0, 0, static_cast<unsigned>(-1)};
    hb_shape(font, buffer.get(), &apart, m_style.letterSpacing != 0 ? 1 : 0);

    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer.get(), &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer.get(), &count);
    const bool isRightToLeft = HB_DIRECTION_IS_BACKWARD(hb_buffer_get_direction(buffer.get()));
    // HarfBuzz returns glyphs from left to right, even for right-to-left text. Lines are broken in
    // reading order, so such runs are read from the back; `PlaceLine` reverses them again.
    for (unsigned i = 0; i < count; ++i) {
        const unsigned at = isRightToLeft ? count - 1 - i : i;
        const std::size_t character = glyphs[at].cluster;
        // Start of the next cluster in reading order. If several glyphs belong to one cluster,
        // `next` equals `character` for all but the last, and no break is set between them. For a
        // ligature of the characters 4 and 5, `next` is 6, and the break is decided between 5 and
        // 6.
        const std::size_t next = i + 1 == count ? end : glyphs[isRightToLeft ? at - 1 : at + 1].cluster;

        Piece& piece = m_pieces.emplace_back(look);
        piece.glyph = glyphs[at].codepoint;
        piece.advance = static_cast<float>(positions[at].x_advance) * unit + m_style.letterSpacing * look.scale;
        piece.offset =
            Vector2{static_cast<float>(positions[at].x_offset), static_cast<float>(positions[at].y_offset)} * unit;
        piece.isRightToLeft = isRightToLeft;
        piece.isBlank = IsSpace(characters[character]);
        constexpr char32_t InvertedExclamationMark = 0xA1, InvertedQuestionMark = 0xBF;
        if (piece.isBlank || characters[character] == InvertedExclamationMark ||
            characters[character] == InvertedQuestionMark) {
            // Some fonts kern these characters too much: words seem to be joined, and the characters of "¡V" overlap.
            const float own = static_cast<float>(hb_font_get_glyph_h_advance(font, piece.glyph)) * unit;
            piece.advance = std::max(piece.advance, own + m_style.letterSpacing * look.scale);
        }
        // HarfBuzz makes soft hyphens invisible and gives them no width. The piece gets the glyph
        // and width of "-" instead, and both count only where a line ends at it.
        if (characters[character] == softHyphen) {
            hb_font_get_nominal_glyph(font, U'-', &piece.glyph);
            piece.advance = static_cast<float>(hb_font_get_glyph_h_advance(font, piece.glyph)) * unit;
            piece.breakAfter = Break::Hyphen;
        } else if (next != character) {
            piece.breakAfter =
                MayBreak(characters[next - 1], next < characters.size() ? characters[next] : 0) ? Break::Word : Break::No;
        }
    }
}

void TextLayout::ChooseSize() {
    const bool shrinks = m_style.smallestSize > 0 && m_style.smallestSize < m_style.size;
    const float smallest = shrinks ? m_style.smallestSize : m_style.size;
    bool isWhole = FindSize(smallest, m_style.size, false);
    // Hyphenation can't give more than the style's size, so from this fraction on there is no need
    // to try it. Example with size 40: whole words fit at 30, which is below 34.8. If hyphenation
    // allows 36, it wins, because 0.87 * 36 = 31.3; if it allows 34, the words stay whole, because
    // 0.87 * 34 = 29.6.
    if (isWhole && m_fontSize < smallestWhole * m_style.size) {
        const float whole = m_fontSize;
        isWhole = !FindSize(smallest, m_style.size, true) || whole >= smallestWhole * m_fontSize;
        // The search with hyphenation has overwritten the size and the lines, so they are set
        // again.
        if (isWhole) Fits(whole, false);
    }
    if (!isWhole) {
        // If the text doesn't fit even with hyphenation, it may shrink below `smallest`. Small text is easier to read
        // than words that are broken anywhere.
        const bool fits = FindSize(smallest, m_style.size, true) || (shrinks && FindSize(smallest / 2, smallest, true));
        if (!fits) Fits(smallest, true);
        return;
    }
    // Make the lines about equally long, so that the last one isn't just a single word. For this, find the smallest
    // width with which the number of lines stays the same.
    const std::size_t count = m_lines.size();
    if (count < 2) return;
    // The widest line is a width that is known to be enough. The search halves the distance to a
    // width that is assumed too short, until they differ by at most 2 percent. Lines of 10 and 2
    // can thus become two lines of roughly 6.
    float enough = std::ranges::max(m_lines | std::views::transform([this](const Line& line) { return Width(line); }));
    const auto isEnough = [&](float width) { return FillLines(width, false) && m_lines.size() == count; };
    for (float tooShort = enough / 2; enough - tooShort > 0.02f * enough;) {
        const float middle = (enough + tooShort) / 2;
        (isEnough(middle) ? enough : tooShort) = middle;
    }
    // The last width tried may have been too short, so the lines are filled once more, with a
    // little room for rounding errors.
    isEnough(enough + 0.001f);
}

// Sets the largest font size from `smallest` to `largest` with which the text fits.
bool TextLayout::FindSize(float smallest, float largest, bool mayHyphenate) {
    if (Fits(largest, mayHyphenate)) return true;
    // After a failure, the size and lines of the last try remain, so the caller has to set others
    // or accept them.
    if (smallest == largest || !Fits(smallest, mayHyphenate)) return false;
    // `fitting` always fits and `tooLarge` never does. From 20 to 40, the search stops after seven
    // halvings, when the two are less than 0.2 apart.
    float fitting = smallest, tooLarge = largest;
    while (tooLarge - fitting > largest / 200) {
        const float middle = (fitting + tooLarge) / 2;
        (Fits(middle, mayHyphenate) ? fitting : tooLarge) = middle;
    }
    return Fits(fitting, mayHyphenate);
}

// Besides answering the question, this sets `m_fontSize` and `m_lines`, even if the text doesn't
// fit. Instead of scaling the pieces, it divides the area's width by `size`.
bool TextLayout::Fits(float size, bool mayHyphenate) {
    m_fontSize = size;
    // The tolerance is for rounding errors: a text must fit into an area that is as large as Measure says.
    const float width = m_area.width / size + 0.001f;
    // The check of each line's width isn't redundant: text that doesn't wrap can have lines of any
    // length, and `FillLines` accepts a single piece that is wider than the line.
    return FillLines(m_style.wraps ? width : std::numeric_limits<float>::infinity(), mayHyphenate) &&
           std::ranges::all_of(m_lines, [&](const Line& line) { return Width(line) <= width; }) &&
           Height() * size <= m_area.height + 0.001f * size;
}

// Breaks the text into lines of up to `width`, measured at font size 1. If `mayHyphenate` is true, words can be broken
// at soft hyphens. Returns false if a word had to be broken anywhere else.
bool TextLayout::FillLines(float width, bool mayHyphenate) {
    bool areWordsWhole = true;
    m_lines.clear();
    for (std::size_t first = 0; first < m_pieces.size();) {
        // `wordEnd` and `hyphenEnd` are the latest places where the line may end; while they equal
        // `first`, there is none.
        std::size_t end = first, wordEnd = first, hyphenEnd = first;
        float x = 0;
        for (; end < m_pieces.size(); ++end) {
            const Piece& piece = m_pieces[end];
            if (piece.breakAfter == Break::Hyphen) {
                // The hyphen needs room only if the line ends here, so `x` doesn't grow.
                if (x + piece.advance <= width) hyphenEnd = end + 1;
                continue;
            }
            // Blank pieces may hang over the end of the line. The first piece is accepted at any
            // width, because otherwise the line would stay empty and the loop would never advance.
            if (!piece.isBlank && x + piece.advance > width && end > first) {
                // A break between words comes first, so a word is hyphenated only if it starts the
                // line and is still too long. With letters and spaces of width 1 and a line of
                // width 6, "to harbour" breaks after "to ". Without a break of either kind, the
                // line ends before the piece that is too wide.
                if (wordEnd > first) {
                    end = wordEnd;
                } else if (mayHyphenate && hyphenEnd > first) {
                    end = hyphenEnd;
                } else {
                    areWordsWhole = false;
                }
                break;
            }
            x += piece.advance;
            if (piece.breakAfter == Break::Word) wordEnd = end + 1;
            if (piece.breakAfter == Break::Line) {
                // The line break belongs to the line it ends. A single one at the end of the text
                // therefore doesn't add an empty line.
                ++end;
                break;
            }
        }
        m_lines.push_back({first, end});
        first = end;
    }
    return areWordsWhole;
}

float TextLayout::Width(const Line& line) const {
    // Blanks at the end don't count, so centred and right-aligned lines aren't shifted by them. A
    // soft hyphen counts only as the line's last piece, which is where it is visible.
    std::size_t last = line.last;
    while (last > line.first && m_pieces[last - 1].isBlank) --last;
    float width = 0;
    for (std::size_t i = line.first; i < last; ++i) {
        if (m_pieces[i].breakAfter != Break::Hyphen || i + 1 == line.last) width += m_pieces[i].advance;
    }
    return width;
}

// The largest piece decides the height of the whole line.
float TextLayout::Scale(const Line& line) const {
    float scale = 0;
    for (std::size_t i = line.first; i < line.last; ++i) scale = std::max(scale, m_pieces[i].scale);
    return scale;
}

float TextLayout::LineHeight() const { return m_style.lineHeight > 0 ? m_style.lineHeight : m_style.font->LineHeight(); }

float TextLayout::Height() const {
    float height = 0;
    for (const Line& line : m_lines) height += Scale(line) * LineHeight();
    return height;
}

void TextLayout::PlaceLines() {
    m_placed.clear();
    const float height = Height() * m_fontSize;
    // The y axis points upwards, so lines are placed from `top` downwards. Text that is too tall
    // overflows at the side opposite to its alignment, or at both sides if it is in the middle.
    float top = m_style.vertical == VerticalAlign::Top      ? m_area.Top()
                : m_style.vertical == VerticalAlign::Middle ? m_area.Center().y + height / 2
                                                            : m_area.y + height;
    const Font& font = *m_style.font;
    m_bounds = {m_area.x, top - height, 0, height};
    for (const Line& line : m_lines) {
        const float size = Scale(line) * m_fontSize, width = Width(line) * m_fontSize;
        const float x = m_style.horizontal == HorizontalAlign::Left     ? m_area.x
                        : m_style.horizontal == HorizontalAlign::Center ? m_area.Center().x - width / 2
                                                                        : m_area.Right() - width;
        // Half of the height left over by ascent and descent goes above the letters. With a line
        // height of 1.2, an ascent of 0.8 and a descent of 0.2, the baseline is 0.1 + 0.8 = 0.9
        // below the top of the line.
        const float spaceAbove = (LineHeight() - font.Ascent() - font.Descent()) / 2;
        PlaceLine(line, {x, top - (spaceAbove + font.Ascent()) * size});
        // While the width is 0, the bounds are replaced rather than united. Otherwise, the bounds
        // of right-aligned text would begin at the left edge of the area.
        m_bounds = m_bounds.width == 0 ? Rect{x, m_bounds.y, width, height} : m_bounds.Unite({x, m_bounds.y, width, height});
        top -= LineHeight() * size;
    }
}

void TextLayout::PlaceLine(const Line& line, Vector2 pen) {
    const auto place = [&](std::size_t i) {
        const Piece& piece = m_pieces[i];
        const bool isHidden = piece.isBlank || (piece.breakAfter == Break::Hyphen && i + 1 != line.last);
        if (!isHidden) {
            m_placed.push_back({.font = piece.font,
                                .glyphId = piece.glyph,
                                .glyph = nullptr,
                                .sprite = piece.sprite,
                                .position = pen + piece.offset * m_fontSize,
                                .size = m_fontSize * piece.scale * (piece.sprite ? pictureHeight : 1),
                                .color = piece.color});
        }
        // Spaces move the pen although they aren't drawn; hidden soft hyphens don't, in agreement
        // with `Width`.
        if (piece.breakAfter != Break::Hyphen || !isHidden) pen.x += piece.advance * m_fontSize;
    };
    for (std::size_t i = line.first; i < line.last;) {
        if (!m_pieces[i].isRightToLeft) {
            place(i++);
            continue;
        }
        std::size_t end = i;
        while (end < line.last && m_pieces[end].isRightToLeft) ++end;
        // Pieces are in reading order, so a right-to-left run is placed from its last piece to its
        // first, which puts the first one on the right. The runs themselves follow each other from
        // left to right.
        for (std::size_t j = end; j > i; --j) place(j - 1);
        i = end;
    }
}

}
