#include "Game/Services/Foundation/Texts/GroupedNumber.h"

namespace Game::Services::Texts {

std::string ToGroupedString(int64_t value) {
    static constexpr const char* NoBreakSpace = "\u00A0";
    std::string text = std::to_string(value);
    const size_t firstDigit = value < 0 ? 1 : 0;
    for (size_t place = text.size(); place > firstDigit + 3;) {
        place -= 3;
        text.insert(place, NoBreakSpace);
    }
    return text;
}

}
