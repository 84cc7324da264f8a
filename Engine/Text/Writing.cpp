#include "Engine/Text/Writing.h"

#include <limits>

#include "Engine/Drawing/Font.h"

namespace Engine {

void Writing::SetText(std::string newText) {
    text = std::move(newText);
    m_key.clear();
    m_isFromTemplate = false;
}

void Writing::Say(std::string_view key, std::vector<std::string> values) {
    m_key = key;
    m_isFromTemplate = false;
    m_values = std::move(values);
    SayAgain();
}

void Writing::SayAgain() {
    if (!m_key.empty()) text = m_texts.Say(m_key, m_values);
}

void Writing::Write(std::string keyOrText) { m_texts.Has(keyOrText) ? Say(keyOrText) : SetText(std::move(keyOrText)); }

void Writing::AfterLoad() {
    Write(text);
    m_isFromTemplate = m_key.empty();
}

bool Writing::CanWrite(std::string_view letters) const {
    const auto* font = m_styles.Find(style).font;
    return font && font->Has(letters);
}

void Writing::SetStyle(std::string_view name) {
    style = name;
    Restyle();
}

void Writing::Restyle() {
    m_resolved = m_styles.Find(style);
    if (fontSize > 0) {
        // Shadows are scaled with the letters.
        for (auto& shadow : m_resolved.shadows) {
            shadow.offset *= fontSize / m_resolved.size;
            shadow.blur *= fontSize / m_resolved.size;
        }
        m_resolved.size = fontSize;
    }
    m_resolved.smallestSize = m_resolved.size * shrinksTo;
    m_resolved.horizontal = horizontal;
    m_resolved.vertical = vertical;
    m_resolved.wraps = wraps;
    m_inOneLine.fontVersion = m_inLines.fontVersion = -1;
}

Vector2 Writing::Wanted() const { return Measure(m_inOneLine, std::numeric_limits<float>::infinity()); }

Vector2 Writing::Wanted(float width) const {
    const Vector2 inOneLine = Wanted();
    return !wraps || inOneLine.x <= width ? inOneLine : Measure(m_inLines, width);
}

Vector2 Writing::Smallest(float width) const {
    Drawing::TextStyle smallest = m_resolved;
    smallest.size = m_resolved.smallestSize;
    return Drawing::TextLayout::Measure(text, smallest, wraps ? width : std::numeric_limits<float>::infinity());
}

Vector2 Writing::Measure(Measured& last, float width) const {
    const int fontVersion = m_resolved.font->Version();
    if (last.text != text || last.width != width || last.fontVersion != fontVersion) {
        last = {text, width, Drawing::TextLayout::Measure(text, m_resolved, width), fontVersion};
    }
    return last.size;
}

const Drawing::TextLayout& Writing::LaidOut(const Rect& area) {
    m_layout.Set(text, m_resolved, area);
    return m_layout;
}

}
