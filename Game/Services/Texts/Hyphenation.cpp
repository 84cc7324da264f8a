#include "Game/Services/Texts/Hyphenation.h"

#include "Game/Services/Texts/IgnoringCase.h"

namespace Game::Services::Texts {

static bool StartsWithTag(std::string_view text, std::string_view tag) {
    return EqualIgnoringCase(text.substr(0, tag.size()), tag);
}

std::string Hyphenate(std::string_view text, CardLines lines) {
    static constexpr std::string_view WordBreak = "<br>";
    static constexpr std::string_view NewLine = "<nl>";
    const bool isBroken = lines == CardLines::Broken;
    std::string result;
    while (!text.empty()) {
        if (StartsWithTag(text, WordBreak)) {
            if (isBroken) result += result.ends_with('-') ? "<br>" : "-<br>";
            text.remove_prefix(WordBreak.size());
        } else if (StartsWithTag(text, NewLine)) {
            result += isBroken ? "<br>" : " ";
            text.remove_prefix(NewLine.size());
        } else {
            result += text[0];
            text.remove_prefix(1);
        }
    }
    return result;
}

}
