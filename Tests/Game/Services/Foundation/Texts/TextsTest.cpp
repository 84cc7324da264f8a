#include <gtest/gtest.h>

#include "Game/Services/Foundation/Texts/Capitals.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"
#include "Game/Services/Foundation/Texts/Hyphenation.h"

namespace Game::Services::Texts {
namespace {

TEST(TextsTest, NumbersAreGroupedByThousands) {
    const std::pair<int64_t, std::string> cases[] = {
        {0, "0"},       {999, "999"}, {1000, "1\u00A0000"}, {1234567, "1\u00A0234\u00A0567"}, {-1500, "-1\u00A0500"},
        {-500, "-500"},
    };
    for (const auto& [number, text] : cases) EXPECT_EQ(ToGroupedString(number), text);
}

TEST(TextsTest, TextsOfCardsBreakAtTheirTags) {
    const struct {
        std::string text, broken, whole;
    } cases[] = {
        {"Straw<br>berry<nl>cake", "Straw-<br>berry<br>cake", "Strawberry cake"},
        {"Merry-<BR>go-round<NL>", "Merry-<br>go-round<br>", "Merry-go-round "},
        {"a < b", "a < b", "a < b"},
        {"___ STORM", "__\u00A0STORM", "__\u00A0STORM"},
        {"BREAK ___", "BREAK\u00A0__", "BREAK\u00A0__"},
        {"", "", ""},
    };
    for (const auto& test : cases) {
        EXPECT_EQ(Hyphenate(test.text, CardLines::Broken), test.broken);
        EXPECT_EQ(Hyphenate(test.text, CardLines::One), test.whole);
    }
}

TEST(TextsTest, LatinGreekAndCyrillicLettersBecomeCapitals) {
    const std::pair<const char*, const char*> cases[] = {
        {"Violin", "VIOLIN"},          {"straw<br>berry 7", "STRAW<BR>BERRY 7"},
        {"Großmütter", "GROSSMÜTTER"}, {"niño ÿ œuf", "NIÑO Ÿ ŒUF"},
        {"žlutý kůň", "ŽLUTÝ KŮŇ"},    {"łódź", "ŁÓDŹ"},
        {"ωκεανός", "ΩΚΕΑΝΌΣ"},        {"ёжик", "ЁЖИК"},
        {"寿司 🦁", "寿司 🦁"},
    };
    for (const auto& [text, capitals] : cases) EXPECT_EQ(ToCapitals(text), capitals);
}

}
}
