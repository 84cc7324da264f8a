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

    // The room that the text would like to have, in one line or in lines no longer than `width`.
    Vector2 Wanted() const;
    Vector2 Wanted(float width) const;

protected:
    const Drawing::TextLayout& LaidOut(const Rect& area);

private:
    const TextStyles& m_styles;
    Drawing::TextStyle m_resolved;
    Drawing::TextLayout m_layout;

    // The last answers: layouts ask in every frame.
    struct Measured {
        std::string text;
        float width = 0;
        Vector2 size;
        int fontVersion = -1;
    };
    Vector2 Measure(Measured& last, float width) const;
    mutable Measured m_inOneLine;
    mutable Measured m_inLines;
};

}
