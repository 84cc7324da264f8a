#include "Platform/Device/Device.h"

#include <gtest/gtest.h>

#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Platform {
namespace {

TEST(DeviceTest, EachDeviceKeepsItsOwnId) {
    const Engine::TemporaryFolder one;
    const Engine::TemporaryFolder two;
    const std::string id = ThisDevice(one.Path()).id;
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(ThisDevice(one.Path()).id, id);
    EXPECT_NE(ThisDevice(two.Path()).id, id);
    one.Write("device-id", "cut sh");
    EXPECT_EQ(ThisDevice(one.Path()).id.size(), 32u);
    // If the id cannot be saved, as on a full disk, it is only valid until the game ends.
    EXPECT_EQ(ThisDevice("/proc/quillbrook").id.size(), 32u);
}

TEST(DeviceTest, OtherUsersCannotAccessTheDataFolder) {
    const Engine::TemporaryFolder home;
    setenv("XDG_DATA_HOME", home.Path().c_str(), 1);
    // An earlier version may have created the folder with access for other users.
    std::filesystem::create_directory(home / "quillbrook");
    EXPECT_EQ(std::filesystem::status(DataFolder()).permissions(), std::filesystem::perms::owner_all);
    unsetenv("XDG_DATA_HOME");
}

TEST(DeviceTest, LocalesAreConvertedToEnglishLanguageNames) {
    const std::pair<const char*, const char*> cases[] = {
        {"de_DE.UTF-8", "German"},
        {"pt", "Portuguese"},
        {"zh_TW.UTF-8", "ChineseTraditional"},
        {"zh_MO", "Chinese"},
        {"sr@latin", "SerboCroatian"},
        {"fil_PH", "Unknown"},
        {"C.UTF-8", "Unknown"},
        {"", "Unknown"},
    };
    for (const auto& [locale, name] : cases) EXPECT_EQ(LanguageName(locale), name) << locale;
}

}
}
