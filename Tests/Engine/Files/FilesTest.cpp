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

    // `Write` first writes to a.bin.tmp. This link to /dev/full makes it fail as on a full disk.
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

TEST_F(FilesTest, PreferencesKeepSavedValuesAndTheirTypesAcrossRuns) {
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

TEST_F(FilesTest, DamagedPreferencesAreReplacedByThePreviousVersion) {
    // Early versions of the game wrote files like this one, without a digest.
    folder.Write("preferences.json", R"({"texts":{"name":"old"},"integers":{},"floats":{}})");
    {
        Preferences preferences(folder / "preferences.json", errors);
        EXPECT_EQ(preferences.GetText("name"), "old");
        preferences.SetText("name", "new");
        preferences.Save();
    }
    const std::string good = folder.Read("preferences.json");
    EXPECT_EQ(Preferences(folder / "preferences.json", errors).GetText("name"), "new");
    EXPECT_TRUE(reported.empty());
    for (size_t bit = 0; bit < good.size() * 8; ++bit) {
        std::string damaged = good;
        damaged[bit / 8] ^= static_cast<char>(1 << bit % 8);
        folder.Write("preferences.json", damaged);
        EXPECT_EQ(Preferences(folder / "preferences.json", errors).GetText("name"), "old") << damaged;
        ASSERT_EQ(folder.Read("preferences.json.damaged"), damaged);
    }
    EXPECT_EQ(reported.size(), good.size() * 8);

    folder.Write("preferences.json", "new and damaged");
    folder.Write("preferences.json.last", "old and damaged");
    EXPECT_FALSE(Preferences(folder / "preferences.json", errors).Has("name"));
    EXPECT_EQ(folder.Read("preferences.json.damaged"), "new and damaged");
    EXPECT_EQ(folder.Read("preferences.json.last.damaged"), "old and damaged");
}

TEST_F(FilesTest, UnreadablePreferencesAreReplacedAfterTheSecondFailure) {
    const std::filesystem::path file = folder / "preferences.json";
    folder.Write("preferences.json.last", R"({"texts":{"name":"old"}})");
    // A link to itself cannot be read.
    std::filesystem::create_symlink(file, file);
    EXPECT_THROW(Preferences(file, errors), std::filesystem::filesystem_error);
    EXPECT_TRUE(std::filesystem::is_symlink(file));
    EXPECT_EQ(Preferences(file, errors).GetText("name"), "old");
}

TEST_F(FilesTest, FailedWritesOfPreferencesAreRetried) {
    // If `Save` fails, the next `Save` writes the values. If `Save` is not called again, the destructor writes them.
    for (const bool isAtTheEnd : {false, true}) {
        {
            Preferences preferences(folder / "preferences.json", errors);
            preferences.SetInt("count", 1 + isAtTheEnd);
            std::filesystem::create_symlink("/dev/full", folder / "preferences.json.tmp");
            EXPECT_FALSE(preferences.Save());
            EXPECT_EQ(std::exchange(reported, {}).size(), 1u);
            if (!isAtTheEnd) EXPECT_TRUE(preferences.Save());
        }
        EXPECT_EQ(Preferences(folder / "preferences.json", errors).GetInt("count"), 1 + isAtTheEnd);
    }
}

TEST_F(FilesTest, AFolderCanOnlyBeLockedOnceAtATime) {
    {
        const FolderLock lock(folder / "data");
        EXPECT_THROW(FolderLock(folder / "data"), std::runtime_error);
    }
    const FolderLock again(folder / "data");
}

}
}
