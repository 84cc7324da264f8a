#include "Engine/Text/Writing.h"

#include <limits>

#include "Engine/Drawing/Font.h"

namespace Engine {

void Writing::SetStyle(std::string_view name) {
    style = name;
    Restyle();
}

void Writing::Restyle() {
    m_resolved = m_styles.Find(style);
    if (fontSize > 0) {
        // Shadows belong to the letters and grow with them.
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
