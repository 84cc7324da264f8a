#pragma once

#include <string>

#include "Engine/Drawing/TextLayout.h"
#include "Engine/Text/TextStyles.h"

namespace Engine {

// What the texts of the interface and those of the world have in common: words in a named style. After a change of a
// member, `Restyle` has it take effect; `SetText` does that by itself.
class Writing {
public:
    explicit Writing(const TextStyles& styles) : m_styles(styles) {}

    std::string text;
    std::string style = "Text";
    // 0 takes the style's size.
    float fontSize = 0;
    // A text that does not fit may shrink to this part of its size.
    float shrinksTo = 1;
    Drawing::HorizontalAlign horizontal = Drawing::HorizontalAlign::Center;
    Drawing::VerticalAlign vertical = Drawing::VerticalAlign::Middle;
    bool wraps = true;

    void SetText(std::string newText) { text = std::move(newText); }
    void SetStyle(std::string_view name);
    void Restyle();

    // The room that the text would like to have.
    Vector2 Wanted(float width) const;

protected:
    const Drawing::TextLayout& LaidOut(const Rect& area);

private:
    const TextStyles& m_styles;
    Drawing::TextStyle m_resolved;
    Drawing::TextLayout m_layout;

    // The last answers: layouts ask in every frame.
    mutable std::string m_measuredText;
    mutable float m_measuredWidth = -1;
    mutable Vector2 m_measured;
};

}
