#include "Game/Services/Foundation/Texts/Capitals.h"

#include "Engine/Drawing/Utf8.h"
#include "Engine/Json/Utf8.h"

namespace Game::Services::Texts {

namespace {

// `step` is 2 in ranges where upper-case and lower-case letters alternate.
struct SmallLetters {
    char32_t first;
    char32_t last;
    int toCapital;
    char32_t step = 1;
};

constexpr SmallLetters Alphabets[] = {
    {'a', 'z', -32},       {0xE0, 0xF6, -32},     {0xF8, 0xFE, -32},     {0xFF, 0xFF, 121},     {0x131, 0x131, -232},
    {0x101, 0x137, -1, 2}, {0x13A, 0x148, -1, 2}, {0x14B, 0x177, -1, 2}, {0x17A, 0x17E, -1, 2}, {0x219, 0x21B, -1, 2},
    {0x3AC, 0x3AC, -38},   {0x3AD, 0x3AF, -37},   {0x3B1, 0x3C1, -32},   {0x3C2, 0x3C2, -31},   {0x3C3, 0x3CB, -32},
    {0x3CC, 0x3CC, -64},   {0x3CD, 0x3CE, -63},   {0x430, 0x44F, -32},   {0x450, 0x45F, -80},   {0x491, 0x491, -1},
};

char32_t ToCapital(char32_t letter) {
    for (const auto& [first, last, toCapital, step] : Alphabets) {
        if (letter >= first && letter <= last && (letter - first) % step == 0) {
            return static_cast<char32_t>(static_cast<int>(letter) + toCapital);
        }
    }
    return letter;
}

}

std::string ToCapitals(std::string_view text) {
    constexpr char32_t sharpS = 0xDF;
    std::string capitals;
    while (!text.empty()) {
        const char32_t letter = Engine::Drawing::NextCharacter(text);
        if (letter == sharpS) {
            capitals += "SS";
        } else {
            Engine::Utf8::Append(capitals, ToCapital(letter));
        }
    }
    return capitals;
}

}
