#include "Engine/Files/Files.h"

#include <gtest/gtest.h>

#include "Engine/Files/Preferences.h"
#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Engine::Files {
namespace {

struct FilesTest : testing::Test {
    TemporaryFolder folder;
    std::vector<std::string> reported;
    ErrorReporter errors{[this](const std::exception_ptr& error) { reported.emplace_back(MessageOf(error)); }};
};

TEST_F(FilesTest, AFileIsWrittenWholeOrNotAtAll) {
    const auto path = folder / "new/folder/a.bin";
    EXPECT_EQ(Read(path), std::nullopt);
    const std::string bytes(100'000, '\0');
    Write(path, bytes);
    EXPECT_EQ(Read(path), bytes);

    // A disk without any room left.
    std::filesystem::create_symlink("/dev/full", path.string() + ".tmp");
    try {
        Write(path, "new");
        FAIL();
    } catch (const std::filesystem::filesystem_error& error) {
        EXPECT_EQ(error.code(), std::errc::no_space_on_device);
        EXPECT_NE(std::string(error.what()).find("a.bin"), std::string::npos);
    }
    EXPECT_EQ(Read(path), bytes);
    Write(path, "new");
    EXPECT_EQ(Read(path), "new");
    EXPECT_FALSE(std::filesystem::exists(path.string() + ".tmp"));
}

TEST_F(FilesTest, PreferencesKeepTheirKindAcrossRuns) {
    {
        Preferences preferences(folder / "preferences.json", errors);
        preferences.SetText("name", "é\"");
        preferences.SetInt("count", 7);
        preferences.SetFloat("five", 5);
        preferences.SetInt("gone", 1);
        EXPECT_TRUE(preferences.Save());
        preferences.Delete("gone");
        EXPECT_TRUE(preferences.Save());
        preferences.SetInt("never saved", 1);
    }
    Preferences preferences(folder / "preferences.json", errors);
    EXPECT_EQ(preferences.GetText("name"), "é\"");
    EXPECT_EQ(preferences.GetInt("count"), 7);
    EXPECT_EQ(preferences.GetFloat("five"), 5);
    EXPECT_FALSE(preferences.Has("gone") || preferences.Has("never saved"));
    EXPECT_EQ(preferences.GetInt("name", 3), 3);
    EXPECT_EQ(preferences.GetText("count", "x"), "x");
    EXPECT_TRUE(reported.empty());
}

TEST_F(FilesTest, DamagedPreferencesAreKeptBesideTheNewOnes) {
    folder.Write("preferences.json", R"({"texts":{"name":"a)");
    Preferences preferences(folder / "preferences.json", errors);
    EXPECT_FALSE(preferences.Has("name"));
    preferences.SetInt("count", 1);
    EXPECT_TRUE(preferences.Save());
    EXPECT_EQ(folder.Read("preferences.json.damaged"), R"({"texts":{"name":"a)");
    ASSERT_EQ(reported.size(), 1u);
}

TEST_F(FilesTest, PreferencesThatCouldNotBeWrittenAreWrittenLater) {
    Preferences preferences(folder / "preferences.json", errors);
    preferences.SetInt("count", 1);
    std::filesystem::create_symlink("/dev/full", folder / "preferences.json.tmp");
    EXPECT_FALSE(preferences.Save());
    EXPECT_EQ(reported.size(), 1u);
    EXPECT_TRUE(preferences.Save());
    EXPECT_EQ(Preferences(folder / "preferences.json", errors).GetInt("count"), 1);
}

}
}
