#include "Game/Services/Content/Localization/ShippedTexts.h"

#include <gtest/gtest.h>

#include <regex>
#include <set>

namespace Game::Services::Localization {
namespace {

// The numbers of the placeholders in a text: "0" for "{0}", "{0:D2}" and "{0|card|cards}".
std::set<std::string> ValuesIn(const std::string& text) {
    static const std::regex place(R"(\{(\d+)[^}]*\})");
    std::set<std::string> values;
    for (std::sregex_iterator found(text.begin(), text.end(), place), end; found != end; ++found) values.insert((*found)[1]);
    return values;
}

struct ShippedTextsTest : testing::TestWithParam<const char*> {};

TEST_P(ShippedTextsTest, EachTextIsTranslatedWithTheSamePlaceholders) {
    const auto english = ReadShippedTexts("En");
    const auto translated = ReadShippedTexts(GetParam());
    for (const auto& [key, text] : english) {
        // Each language is listed by its own name, such as "Deutsch", so these texts are not translated.
        if (key.starts_with("Languages/")) continue;
        const auto found = translated.find(key);
        if (found == translated.end()) {
            ADD_FAILURE() << "Assets/Texts/" << GetParam() << " lacks \"" << key << "\": " << text;
        } else {
            EXPECT_FALSE(found->second.empty()) << key;
            EXPECT_EQ(ValuesIn(found->second), ValuesIn(text)) << key << ": " << found->second;
        }
    }
    for (const auto& [key, text] : translated) EXPECT_TRUE(english.contains(key)) << "there is no English text " << key;
}

TEST_P(ShippedTextsTest, ANumberStaysOnOneLineWithItsUnit) {
    // Both languages put a space before the unit. It has to be a no-break space.
    static const std::regex loose(R"(\}( ?%| (T|d|h|min|s)\b))");
    for (const auto& [key, text] : ReadShippedTexts(GetParam())) EXPECT_FALSE(std::regex_search(text, loose)) << key;
}

INSTANTIATE_TEST_SUITE_P(Languages, ShippedTextsTest, testing::Values("De", "Es"),
                         [](const auto& language) { return std::string(language.param); });

}
}
