#include "Game/Services/Foundation/Texts/Hyphenation.h"

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Texts {

static bool StartsWithTag(std::string_view text, std::string_view tag) {
    return EqualIgnoringCase(text.substr(0, tag.size()), tag);
}

// Shortens the gap in a text such as "___ STORM" and keeps it on the line of the word next to it. On a line of its own,
// it would look like a drawn line.
static std::string CloseGap(std::string text) {
    static constexpr std::string_view Gap = "___", ShortGap = "__", FirmSpace = "\u00A0";
    const size_t start = text.find(Gap);
    if (start == std::string::npos) return text;
    text.replace(start, Gap.size(), ShortGap);
    const size_t end = start + ShortGap.size();
    if (end < text.size() && text[end] == ' ') {
        text.replace(end, 1, FirmSpace);
    } else if (start > 0 && text[start - 1] == ' ') {
        text.replace(start - 1, 1, FirmSpace);
    }
    return text;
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
    return CloseGap(std::move(result));
}

}
