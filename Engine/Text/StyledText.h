#pragma once

#include <string>

#include "Engine/Drawing/TextLayout.h"
#include "Engine/Text/TextStyles.h"
#include "Engine/Text/Texts.h"

namespace Engine {

// Base class for texts in the interface and in the world: a text in a named style. Call `Restyle` after changing any
// member except `text`. A template sets `text` to a key of `Texts`, or to a text that is the same in every language.
class StyledText {
public:
    StyledText(const TextStyles& styles, const Texts& texts) : m_styles(styles), m_texts(texts) {}

    std::string text;
    std::string style = "Text";
    // 0 uses the size of the style.
    float fontSize = 0;
    // A text that doesn't fit its area may shrink to this fraction of its font size. If it still doesn't fit, it may
    // shrink to half of that. With 1, texts never shrink.
    float shrinksTo = 1;
    Drawing::HorizontalAlign horizontal = Drawing::HorizontalAlign::Center;
    Drawing::VerticalAlign vertical = Drawing::VerticalAlign::Middle;
    bool wraps = true;

    void SetText(std::string newText);
    // The text is updated when the language changes.
    void SetTextByKey(std::string_view key, std::vector<std::string> values = {});
    void UpdateText();
    void SetTextOrKey(std::string keyOrText);
    const std::string& Key() const { return m_key; }
    // Whether the text comes from a template and has no key, so that it is the same in every language.
    bool IsFromTemplate() const { return m_isFromTemplate; }
    void AfterLoad();

    // Whether the font itself, without its fallbacks, has all of these characters.
    bool HasGlyphsFor(std::string_view letters) const;

    void SetStyle(std::string_view name);
    void Restyle();

    // Size of the text on one line.
    Vector2 PreferredSize() const;
    // Size of the text, broken into lines of up to `width` if `wraps` is true.
    Vector2 PreferredSize(float width) const;
    // Size of the text after it has shrunk to `shrinksTo`.
    Vector2 MinimumSize(float width) const;

protected:
    const Drawing::TextLayout& LaidOut(const Rect& area);

private:
    const TextStyles& m_styles;
    const Texts& m_texts;
    std::string m_key;
    std::vector<std::string> m_values;
    bool m_isFromTemplate = false;
    Drawing::TextStyle m_resolved;
    Drawing::TextLayout m_layout;

    // Cached sizes, because layouts ask for them in every frame.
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
