#include "Engine/Text/StyledText.h"

#include <limits>

#include "Engine/Drawing/Font.h"

namespace Engine {

void StyledText::SetText(std::string newText) {
    text = std::move(newText);
    m_key.clear();
    m_isFromTemplate = false;
}

void StyledText::SetTextByKey(std::string_view key, std::vector<std::string> values) {
    m_key = key;
    m_isFromTemplate = false;
    m_values = std::move(values);
    UpdateText();
}

void StyledText::UpdateText() {
    if (!m_key.empty()) text = m_texts.Get(m_key, m_values);
}

void StyledText::SetTextOrKey(std::string keyOrText) {
    m_texts.Has(keyOrText) ? SetTextByKey(keyOrText) : SetText(std::move(keyOrText));
}

void StyledText::AfterLoad() {
    SetTextOrKey(text);
    m_isFromTemplate = m_key.empty();
}

bool StyledText::HasGlyphsFor(std::string_view letters) const {
    const auto* font = m_styles.Find(style).font;
    return font && font->Has(letters);
}

void StyledText::SetStyle(std::string_view name) {
    style = name;
    Restyle();
}

void StyledText::Restyle() {
    m_resolved = m_styles.Find(style);
    if (fontSize > 0) {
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

Vector2 StyledText::PreferredSize() const { return Measure(m_inOneLine, std::numeric_limits<float>::infinity()); }

Vector2 StyledText::PreferredSize(float width) const {
    const Vector2 inOneLine = PreferredSize();
    return !wraps || inOneLine.x <= width ? inOneLine : Measure(m_inLines, width);
}

Vector2 StyledText::MinimumSize(float width) const {
    Drawing::TextStyle smallest = m_resolved;
    smallest.size = m_resolved.smallestSize;
    return Drawing::TextLayout::Measure(text, smallest, wraps ? width : std::numeric_limits<float>::infinity());
}

Vector2 StyledText::Measure(Measured& last, float width) const {
    const int fontVersion = m_resolved.font->Version();
    if (last.text != text || last.width != width || last.fontVersion != fontVersion) {
        last = {text, width, Drawing::TextLayout::Measure(text, m_resolved, width), fontVersion};
    }
    return last.size;
}

const Drawing::TextLayout& StyledText::LaidOut(const Rect& area) {
    m_layout.Set(text, m_resolved, area);
    return m_layout;
}

}
