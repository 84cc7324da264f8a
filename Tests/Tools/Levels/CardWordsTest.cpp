#include "Tools/Levels/CardWords.h"

#include <gtest/gtest.h>

#include "Engine/Assets/BuiltFolder.h"

namespace Tools::Levels {
namespace {

TEST(CardWordsTest, FindsLongWordsWithoutASoftHyphen) {
    CardWords words("Assets", Engine::Assets::BuiltFolder / "fonts");
    EXPECT_EQ(words.ShrinksTo("Harp"), 1);
    EXPECT_GT(words.ShrinksTo("Thermo|meter"), 0.9f);
    const LevelText level{
        .categories = {{.name = "Donaudampfschiffe", .words = {{.text = "Thermometer"}, {.text = "Thermo|meter"}}}}};
    EXPECT_EQ(words.FindSmall(level), (std::vector<std::string>{"Donaudampfschiffe", "Thermometer"}));
}

TEST(CardWordsTest, FindsTextsThatAreTooLongEvenAtTheSmallestSize) {
    CardWords words("Assets", Engine::Assets::BuiltFolder / "fonts");
    const std::string torn = "Donaudampfschifffahrtsgesellschaftskapitän";
    const std::string wideOnTheStrip = "Schott|lands Wappen|tier ist das Einhorn";
    const LevelText level{.categories = {{.name = torn, .words = {{.text = torn}, {.text = wideOnTheStrip}}}}};
    EXPECT_EQ(words.FindSmall(level), (std::vector<std::string>{torn, torn, wideOnTheStrip}));
}

}
}
