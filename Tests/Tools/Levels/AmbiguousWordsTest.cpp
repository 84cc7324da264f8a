#include "Tools/Levels/AmbiguousWords.h"

#include <gtest/gtest.h>

#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Tools::Levels {
namespace {

std::vector<std::string> Find(const std::string& language, const std::string& board) {
    const Engine::TemporaryFolder folder;
    folder.Write("levels.txt", "Level 1\n" + board);
    Language shipped = ReadLanguage("Assets/Levels/" + language);
    shipped.levels = ReadLevels(folder / "levels.txt");
    std::vector<std::string> found = FindAmbiguousWords(shipped);
    for (std::string& line : found) line.erase(0, line.find('"'));
    return found;
}

TEST(AmbiguousWordsTest, FindsWordsThatFitTwoCategories) {
    struct Case {
        const char* language;
        const char* board;
        const char* fault;  // null: the board has no fault
    };
    constexpr Case Cases[] = {
        {"En", "An animal hides inside: Beard\nIn the Wild West: Saloon, Wagon",
         R"("Saloon" (In the Wild West) also fits "An animal hides inside": LOON)"},
        {"En", "Starts with a pea: Peach\nOn the farm: Peacock, Plow",
         R"("Peacock" (On the farm) also fits "Starts with a pea": PEA)"},
        {"En", "Rhymes with hat: Cat, Chat\nAt sea: Boat, Pirate", nullptr},
        {"En", "Rhymes with hat: Cat, Chat\nIn the gym: Mat", R"("Mat" (In the gym) also fits "Rhymes with hat": AT)"},
        {"En", "___ boat: Sail\nOn our street: House, Bakery", R"("House" (On our street) also fits "___ boat": HOUSEBOAT)"},
        {"De", "Ein Tier steckt darin: Rente\nIm Büro: Kaffee, Locher",
         R"("Kaffee" (Im Büro) also fits "Ein Tier steckt darin": AFFE)"},
        {"De", "___ball: Hand\nAm Bein: Fuß, Knie", R"("Fuß" (Am Bein) also fits "___ball": FUSSBALL)"},
        {"De", "___ stellen: Wecker\nBrennt: Feuer", nullptr},
        {"Es", "Esconde una uña: Cuñado\nEn el zoo: Vicuña, Cuna",
         R"("Vicuña" (En el zoo) also fits "Esconde una uña": UÑA)"},
        {"Es", "Rima con ratón: Limón, Camión\nEn el cielo: Avión, Sol",
         R"("Avión" (En el cielo) also fits "Rima con ratón": ION)"},
    };
    for (const auto& [language, board, fault] : Cases) {
        EXPECT_EQ(Find(language, board), fault ? std::vector<std::string>{fault} : std::vector<std::string>()) << board;
    }
}

TEST(AmbiguousWordsTest, FindsCategoriesThatReturnUnderAnotherName) {
    const Engine::TemporaryFolder folder;
    folder.Write(
        "levels.txt",
        "Level 1\nFruit: Pear, Plum, Fig\nLevel 2\nGreen: Pear, Frog, Pea\nLevel 3\nIn a salad: Plum, Fig, Pear, Nut\n"
        "Level 4\nIn the orchard: Plum, Fig, Pear, Hammock, Ladder, Bee\n");
    const std::vector<std::string> found = FindRenamedCategories(ReadLevels(folder / "levels.txt"));
    ASSERT_EQ(found.size(), 1u);
    EXPECT_TRUE(found[0].ends_with(":5: \"In a salad\" has the same words as \"Fruit\" in level 1: Plum Fig Pear"))
        << found[0];
}

}
}
