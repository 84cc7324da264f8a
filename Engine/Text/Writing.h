#pragma once

#include <string>

#include "Engine/Drawing/TextLayout.h"
#include "Engine/Text/TextStyles.h"
#include "Engine/Text/Texts.h"

namespace Engine {

// What the texts of the interface and those of the world have in common: words in a named style. After a change of a
// member, `Restyle` has it take effect; `SetText` does that by itself. A template writes a key of the texts, or what is the
// same in every language.
class Writing {
public:
    Writing(const TextStyles& styles, const Texts& texts) : m_styles(styles), m_texts(texts) {}

    std::string text;
    std::string style = "Text";
    // 0 takes the style's size.
    float fontSize = 0;
    // A text that does not fit may shrink to this part of its size.
    float shrinksTo = 1;
    Drawing::HorizontalAlign horizontal = Drawing::HorizontalAlign::Center;
    Drawing::VerticalAlign vertical = Drawing::VerticalAlign::Middle;
    bool wraps = true;

    // Shows this as it is, whatever the language.
    void SetText(std::string newText);
    // Shows the text of a key with its values filled in, and says it anew when the language changes.
    void Say(std::string_view key, std::vector<std::string> values = {});
    void SayAgain();
    // The one for a key, the other for all else, as for what a template writes.
    void Write(std::string keyOrText);
    // The key of what it shows, or nothing if that has none.
    const std::string& Key() const { return m_key; }
    // Whether the words are the template's own, the same in every language.
    bool IsFromTemplate() const { return m_isFromTemplate; }
    void AfterLoad();

    // Whether its font has every letter: a price may come in any writing.
    bool CanWrite(std::string_view letters) const;

    void SetStyle(std::string_view name);
    void Restyle();

    // The room that the text would like to have, in one line or in lines no longer than `width`.
    Vector2 Wanted() const;
    Vector2 Wanted(float width) const;
    // The room that it needs when it has shrunk as far as it may and its lines are no longer than `width`.
    Vector2 Smallest(float width) const;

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
