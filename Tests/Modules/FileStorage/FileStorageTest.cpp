#include <gtest/gtest.h>

#include "Modules/FileStorage/FileStorageService.h"
#include "Modules/FileStorage/PlayerPrefsFileStorage.h"
#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Velmora::FileStorage {
namespace {

constexpr uint32_t Json = ContentTypes::FromTag("AJSN");
constexpr uint32_t Binary = ContentTypes::FromTag("MPAC");

std::string Framed(std::string_view payload, uint8_t flags = 0, uint32_t contentType = Json) {
    const auto header = FileHeader::Write(contentType, payload.size(), flags);
    return std::string(header.data(), header.size()) + std::string(payload);
}

TEST(FileHeaderTest, ForeignAndIncompleteFilesAreDetected) {
    EXPECT_EQ(Framed("ab", FileHeader::FlagPending, Binary), std::string("QBFS\x12MPAC\x02\0\0\0ab", 15));
    const std::string good = Framed("");
    const auto withVersion = [&](int version) {
        std::string bytes = good;
        bytes[4] = static_cast<char>(version);
        return bytes;
    };
    const struct {
        std::string bytes;
        LoadStatus status;
        bool isPending = false;
    } cases[] = {
        {good, LoadStatus::Ok},
        {good.substr(0, 12), LoadStatus::Corrupted},
        {good + "x", LoadStatus::Corrupted},
        {"qbfs" + good.substr(4) + "x", LoadStatus::WrongMagic},
        {Framed("abc").substr(0, 15), LoadStatus::Corrupted},
        {good.substr(0, 9) + std::string("\0\0\0\x80", 4), LoadStatus::Corrupted},
        {withVersion(0x00), LoadStatus::Corrupted},
        {withVersion(0x10), LoadStatus::Corrupted},
        {withVersion(0x11), LoadStatus::Ok},
        {withVersion(0x12), LoadStatus::Ok, true},
        {withVersion(0xE2), LoadStatus::Ok},
        {withVersion(0xF3), LoadStatus::Ok, true},
    };
    for (const auto& entry : cases) {
        const auto header = FileHeader::Read(entry.bytes);
        EXPECT_EQ(header.status, entry.status) << entry.bytes;
        EXPECT_EQ(header.isPending, entry.isPending) << entry.bytes;
    }
}

struct FileStorageTest : testing::Test {
    Engine::TemporaryFolder folder;
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr) {}};
    Engine::Frame frame{clock, errors};
    Engine::Worker worker{frame};
    FileStorageService files{worker};
    Engine::Files::Preferences preferences{folder / "preferences.json", errors};
    PlayerPrefsFileStorage prefs{preferences};
    IFileStorage* storage = &files;
    std::string path = (folder / "Data/a.bin").string();

    template <class T>
    T Wait(Engine::Task<T> task) {
        worker.Finish();
        return task.Take();
    }
    void Save(std::string payload) { Wait(storage->SaveAsync(path, Json, std::move(payload))); }
    auto SaveDeferred(std::string payload) { return Wait(storage->SaveDeferredAsync(path, Json, std::move(payload))); }

    std::string Load(uint32_t contentType = Json, LoadOptions options = LoadOptions::None) {
        auto result = Wait(storage->LoadAsync(path, contentType, options));
        if (result.status == LoadStatus::Ok) return result.payload;
        for (const auto& name : NamesOf(&result.status)) {
            if (name.value == static_cast<int64_t>(result.status)) return std::string(name.name);
        }
        return "?";
    }
};

struct EveryFileStorageTest : FileStorageTest, testing::WithParamInterface<bool> {
    EveryFileStorageTest() {
        if (!GetParam()) storage = &prefs;
    }
};
INSTANTIATE_TEST_SUITE_P(FilesOrPreferences, EveryFileStorageTest, testing::Bool());

TEST_P(EveryFileStorageTest, TheLastSavedValueIsLoaded) {
    EXPECT_EQ(Load(), "NotFound");
    Save("one");
    Save("two");
    EXPECT_EQ(Load(), "two");
    EXPECT_EQ(Load(Binary), "WrongContentType");
    EXPECT_EQ(Load(Binary, LoadOptions::NoHeader), Framed("two"));
    Wait(storage->DeleteAsync(path));
    Wait(storage->DeleteAsync(path));
    EXPECT_EQ(Load(), "NotFound");
    EXPECT_THROW(Wait(storage->SaveAsync("", Json, "x")), std::invalid_argument);
}

TEST_F(FileStorageTest, ALoadCleansUpAfterAnInterruptedWrite) {
    const struct {
        std::string temporary;
        const char* loaded;
    } cases[] = {
        {Framed("new"), "new"},  // complete, but has not replaced the old file yet
        {Framed(""), ""},
        {Framed("new").substr(0, 14), "old"},
        {Framed("new", FileHeader::FlagPending), "old"},
        {Framed("new", 0, Binary), "old"},
        {"", "old"},
    };
    for (const auto& entry : cases) {
        folder.Write("Data/a.bin", Framed("old"));
        folder.Write("Data/a.bin.tmp", entry.temporary);
        EXPECT_EQ(Load(), entry.loaded);
        EXPECT_FALSE(std::filesystem::exists(path + ".tmp"));
        EXPECT_EQ(Load(), entry.loaded);
    }
}

TEST_F(FileStorageTest, AnInterruptedSaveOfSeveralValuesSavesAllOrNone) {
    const std::string other = (folder / "Data/b.bin").string();
    // The state when the save was interrupted. `inPlace`: how many new values had already replaced the old ones.
    // `isFinished`: whether the file "together" had been written. From then on, the save counts as done.
    for (const auto& [inPlace, isFinished] : {std::pair(0, false), {0, true}, {1, true}, {2, true}}) {
        const char* expected = isFinished ? "new" : "old";
        for (const char* name : {"Data/a.bin", "Data/b.bin"}) {
            const bool isThere = inPlace > (name[5] - 'a');
            folder.Write(name, Framed(isThere ? "new" : "old"));
            if (!isThere) folder.Write(std::string(name) + ".tmp", Framed("new", FileHeader::FlagPending));
        }
        if (isFinished) folder.Write("Data/together", "a.bin\nb.bin\n");
        EXPECT_EQ(Load(), expected);
        EXPECT_EQ(Wait(files.LoadAsync(other, Json)).payload, expected);
        Wait(files.SaveTogetherAsync({{path, Json, "one"}, {other, Json, "two"}}));
        EXPECT_EQ(Load() + Wait(files.LoadAsync(other, Json)).payload, "onetwo");
        EXPECT_FALSE(std::filesystem::exists(folder / "Data/together"));
    }
}

TEST_P(EveryFileStorageTest, ADeferredSaveTakesEffectOnlyWhenConfirmed) {
    Save("old");
    SaveDeferred("new")->Discard();
    EXPECT_EQ(Load(), "old");

    auto write = SaveDeferred("new");
    write->Confirm();
    EXPECT_EQ(Load(), "new");
    EXPECT_THROW(write->Confirm(), std::logic_error);
    EXPECT_THROW(write->Discard(), std::logic_error);

    auto dropped = SaveDeferred("newer");
    EXPECT_EQ(Load(), "new");  // the load deletes the pending write
    EXPECT_THROW(dropped->Confirm(), std::logic_error);
    dropped->Discard();
    dropped->Discard();
    EXPECT_THROW(dropped->Confirm(), std::logic_error);
    EXPECT_EQ(Load(), "new");
}

TEST_F(FileStorageTest, NothingRemainsOfADeletedValue) {
    for (const char* payload : {"one", "two", "three"}) {
        Save(payload);
        folder.Write("Data/a.bin", "damage");
        Wait(storage->RestoreAsync(path));
    }
    SaveDeferred("four");
    Wait(storage->DeleteAsync(path));
    EXPECT_TRUE(std::filesystem::is_empty(folder / "Data"));
}

TEST_F(FileStorageTest, AFullDiskDoesNotChangeTheOldValue) {
    Save("old");
    std::filesystem::create_symlink("/dev/full", path + ".tmp");
    EXPECT_THROW(Save("new"), std::filesystem::filesystem_error);
    EXPECT_EQ(Load(), "old");
}

TEST_F(FileStorageTest, TheFirstRestoreReturnsTheBackupCopyAndTheSecondThePreviousValue) {
    EXPECT_FALSE(Wait(storage->RestoreAsync(path)));
    Save("one");
    Save("two");
    folder.Write("Data/a.bin", "damage");
    EXPECT_EQ(Load(), "Corrupted");
    EXPECT_TRUE(Wait(storage->RestoreAsync(path)));
    EXPECT_EQ(Load(), "two");
    EXPECT_EQ(folder.Read("Data/a.bin.damaged"), "damage");
    // The load has made a new backup copy of "two". RestoreAsync skips a copy that equals the current file, so it
    // restores the previous value.
    EXPECT_TRUE(Wait(storage->RestoreAsync(path)));
    EXPECT_EQ(Load(), "one");
    EXPECT_FALSE(Wait(storage->RestoreAsync(path)));
    EXPECT_EQ(Load(), "NotFound");
}

}
}
