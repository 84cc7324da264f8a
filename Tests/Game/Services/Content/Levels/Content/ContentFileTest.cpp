#include "Game/Services/Content/Levels/Content/ContentFile.h"

#include <gtest/gtest.h>

namespace Game::Services::Levels::Content {
namespace {

using namespace std::string_literals;

TEST(ContentFileTest, AFileNameOrLanguageCannotLeadOutOfTheContentFolder) {
    const struct {
        std::string locale;
        std::string name;
        const char* path;  // null: refused
    } cases[] = {
        {"en", "42.assetbundle", "root/EN/42.assetbundle"},
        {"pt-BR", "maps/summer 1.json", "root/PT-BR/maps/summer 1.json"},
        {"en", "..json", "root/EN/..json"},
        {"en", ""},
        {"en", " \n"},
        {"en", "../../Data/playerSaveData2.bin"},
        {"en", "maps/../../x"},
        {"en", "./x"},
        {"en", ".."},
        {"en", "/etc/passwd"},
        {"en", "maps//x"},
        {"en", "maps/"},
        {"en", "..\\x"},
        {"en", "x\0.json"s},
        {"", "x"},
        {"..", "x"},
        {"en/..", "x"},
        {"e n", "x"},
    };
    for (const auto& entry : cases) {
        const auto file = ContentFile::Find(entry.locale, entry.name);
        EXPECT_EQ(file ? file->PathBelow("root").string() : "refused", entry.path ? entry.path : "refused")
            << entry.locale << " " << entry.name;
    }
}

TEST(ContentFileTest, AFileNameCannotLeadToAnotherServer) {
    const std::pair<const char*, const char*> cases[] = {
        {"1.assetbundle", "http://host/content/quillbrook/android/EN/1.assetbundle"},
        {"maps/a b?#%.json", "http://host/content/quillbrook/android/EN/maps/a%20b%3F%23%25.json"},
        {"https:x", "http://host/content/quillbrook/android/EN/https%3Ax"},
    };
    for (const auto& [name, url] : cases) {
        EXPECT_EQ(ContentFile::Find("en", name)->UrlBelow("http://host/content"), url);
        EXPECT_EQ(ContentFile::Find("EN", name)->UrlBelow("http://host/content/"), url);
    }
    EXPECT_FALSE(ContentFile::Find("en", "https://other/x"));
}

}
}
