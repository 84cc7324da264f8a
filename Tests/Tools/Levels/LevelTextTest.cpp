#include "Tools/Levels/LevelText.h"

#include <gtest/gtest.h>

#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tools/Levels/Language.h"

namespace Tools::Levels {
namespace {

std::vector<LevelText> Read(std::string_view text) {
    const Engine::TemporaryFolder folder;
    folder.Write("levels.txt", text);
    return ReadLevels(folder / "levels.txt");
}

TEST(LevelTextTest, ReadsLevels) {
    const auto levels = Read(
        "Level 3, tutorial, 40 moves\n"
        "Fruit: 🍎, Pear\n"
        "\n"
        "# The hard one\n"
        "Level 12, super hard, lockers 2\n"
        "Growing up: Baby > Child\n"
        "Wild cats: ✂🦁, Panther\n"
        "Stack: Panther, Baby\n"
        "Stock: Child\n");
    ASSERT_EQ(levels.size(), 2u);
    EXPECT_EQ(levels[0].number, 3);
    EXPECT_TRUE(levels[0].isTutorial);
    EXPECT_EQ(levels[0].moves, 40);
    EXPECT_TRUE(levels[0].categories[0].words[0].isPicture);
    EXPECT_FALSE(levels[0].categories[0].words[1].isPicture);
    EXPECT_EQ(NameOf(levels[1].difficulty), "super hard");
    EXPECT_EQ(levels[1].lockers, 2);
    EXPECT_TRUE(levels[1].categories[0].isOrdered);
    EXPECT_TRUE(levels[1].categories[1].words[0].isCut);
    EXPECT_EQ(levels[1].categories[1].words[0].text, "🦁");
    EXPECT_EQ(levels[1].stacks, (std::vector<std::vector<std::string>>{{"Panther", "Baby"}}));
    EXPECT_EQ(levels[1].stock, std::vector<std::string>{"Child"});
}

TEST(LevelTextTest, ErrorsNameTheLine) {
    constexpr std::pair<const char*, const char*> Faults[] = {
        {"Level 1\nFruit: Pear,, Plum\n", ":2: a word is missing before or after a separator"},
        {"Level 1\nFruit, Pear\n", ":2: expected a category, a colon and its words"},
        {"Level 1, tricky\n", ":1: unknown property \"tricky\""},
        {"Level one\n", ":1: expected the number of the level"},
        {"Level 1\nFruit: ✂Pear\n", ":2: only a picture can be cut in two"},
        {"Fruit: Pear\n", ":1: expected \"Level 1\" before the first category"},
    };
    for (const auto& [text, message] : Faults) {
        try {
            Read(text);
            ADD_FAILURE() << text;
        } catch (const std::exception& error) {
            EXPECT_TRUE(std::string_view(error.what()).ends_with(message)) << error.what();
        }
    }
}

TEST(LevelTextTest, BackupFilesOfEditorsAreIgnored) {
    const Engine::TemporaryFolder folder;
    folder.Write("En.json", "{}");
    folder.Write("En/01.txt", "Level 1\n");
    folder.Write("En/01.txt~", "Level 1\n");
    EXPECT_EQ(ReadLanguage(folder / "En").levels.size(), 1u);
}

TEST(LevelTextTest, CardTextIsUppercaseIncludingAccentedLetters) {
    EXPECT_EQ(ToCard("Éclair"), "ÉCLAIR");
    EXPECT_EQ(ToCard("___ ball"), "___ BALL");
    EXPECT_EQ(ToCard("Rösti & Grießbrei"), "RÖSTI & GRIESSBREI");
    EXPECT_EQ(ToCard("¿Qué niño?"), "¿QUÉ NIÑO?");
    EXPECT_EQ(ToCard("Thermo|meter"), "THERMO\u00ADMETER");
    EXPECT_EQ(ToCard("🍎"), "🍎");
}

}
}
