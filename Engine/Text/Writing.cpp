#include "Engine/Text/Writing.h"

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
    m_measuredWidth = -1;
}

Vector2 Writing::Wanted(float width) const {
    if (m_measuredWidth != width || m_measuredText != text) {
        m_measured = Drawing::TextLayout::Measure(text, m_resolved, width);
        m_measuredText = text;
        m_measuredWidth = width;
    }
    return m_measured;
}

const Drawing::TextLayout& Writing::LaidOut(const Rect& area) {
    m_layout.Set(text, m_resolved, area);
    return m_layout;
}

}
