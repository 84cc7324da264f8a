/*
 * Exercises the storage below the save services: records go to files under a key in one of three
 * formats, and simple values go to preferences. The storage reports problems in the returned
 * result and in the log instead of throwing, so most tests check both. Reads and writes run on the
 * worker, which `Wait` drives until the task has ended. A deferred write returns a handle, and the
 * record takes effect only once this handle is confirmed.
 */
#include "Game/Services/Foundation/Storage/FileStorage.h"

#include "Engine/Records/AJson.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Storage {
namespace {

struct Score {
    int32_t points = 3;
    std::string name;
    RECORD(Score);
};
RECORD_MEMBERS(Score, "Tests.Score", points, name)

class GameFileStorageTest : public StorageFixture {};

TEST_F(GameFileStorageTest, EachFormatKeepsARecord) {
    // Indexed by the numeric value of `FormatType`, so the order must follow the enumerators. The
    // entry for JSON also serves as the expected contents after reading each format.
    const char* const contents[] = {"MPAC", R"({"points":7,"name":"Ada"})", "EJSN"};
    for (const FormatType format : {FormatType::MemoryPack, FormatType::Json, FormatType::EncryptedJson}) {
        EXPECT_TRUE(Wait(storage.WriteAsync("score", Score{7, "Ada"}, format)).isSuccess);
        const std::string bytes = folder.Read("Data/score.bin");
        EXPECT_NE(bytes.find(contents[static_cast<size_t>(format)]), std::string::npos) << bytes;
        // The name must be readable in the file for the two plain formats and must not appear in
        // the encrypted one.
        EXPECT_EQ(bytes.find("Ada") == std::string::npos, format == FormatType::EncryptedJson);
        EXPECT_EQ(Engine::ToJson(*Wait(storage.ReadAsync<Score>("score", format)).data), contents[1]);
    }
    EXPECT_TRUE(log.Has("Information: [StorageService] Saved key 'score' (format: EncryptedJson)"));
    EXPECT_TRUE(log.Has("Information: [StorageService] Loaded key 'score' (format: MemoryPack)"));
}

TEST_F(GameFileStorageTest, AMissingRecordOrAWrongFormatIsAFailureWithoutAnException) {
    Wait(storage.WriteAsync("score", Score{}, FormatType::Json));
    // "none" was never written, while "score" exists as plain JSON and is requested as encrypted
    // JSON. Both are ordinary failures, so `exception` stays empty.
    for (const auto& [key, status] : {std::pair{"none", "NotFound"}, std::pair{"score", "WrongContentType"}}) {
        const auto read = Wait(storage.ReadAsync<Score>(key, FormatType::EncryptedJson));
        EXPECT_FALSE(read.isSuccess || read.data || read.exception);
        EXPECT_TRUE(
            log.Has(std::string("Warning: [StorageService] LoadAsync failed for key ") + key + " with status " + status));
    }
    // The failed attempt with the wrong format has left the record readable in its own format.
    EXPECT_TRUE(Wait(storage.ReadAsync<Score>("score", FormatType::Json)).data);
}

TEST_F(GameFileStorageTest, ErrorsAreLoggedAndReturned) {
    Wait(storage.WriteAsync("score", Score{}, FormatType::EncryptedJson));
    std::string bytes = folder.Read("Data/score.bin");
    // Changes a single bit of the last byte, which is enough for the HMAC check to refuse the
    // file.
    bytes.back() ^= 1;
    folder.Write("Data/score.bin", bytes);
    EXPECT_TRUE(Wait(storage.ReadAsync<Score>("score", FormatType::EncryptedJson)).exception);
    EXPECT_TRUE(log.Has("Error: [StorageService] ReadAsync failed for key score with exception. HMAC validation failed."));

    // Writes go through this temporary file first. As a link to /dev/full it makes the write fail
    // as on a full disk.
    std::filesystem::create_symlink("/dev/full", folder / "Data/score.bin.tmp");
    EXPECT_TRUE(Wait(storage.WriteAsync("score", Score{}, FormatType::Json)).exception);
    EXPECT_TRUE(
        log.Has("SaveAsync failed for key score with exception. filesystem error: cannot write: No space left on device"));

    // A key becomes part of a path. It must not be empty or absolute or lead out of the folder, as
    // "a/../../b" does by going up twice after one step down. A plain subfolder is allowed.
    for (const char* key : {"../score", "a/../../b", "/etc/score", ""}) {
        EXPECT_TRUE(Wait(storage.WriteAsync(key, Score{}, FormatType::Json)).exception) << key;
    }
    EXPECT_TRUE(Wait(storage.WriteAsync("folder/score", Score{}, FormatType::Json)).isSuccess);
}

TEST_F(GameFileStorageTest, AStagedRecordIsUsedOnlyAfterItsConfirmation) {
    const auto points = [&] { return Wait(storage.ReadAsync<Score>("score", FormatType::Json)).data->points; };
    Wait(storage.WriteAsync("score", Score{1}, FormatType::Json));
    // A discarded record never reaches the real file, so the 1 remains.
    EXPECT_TRUE(Wait(storage.WriteDeferredAsync("score", Score{2}, FormatType::Json)).data->Discard().isSuccess);
    EXPECT_EQ(points(), 1);
    const auto pending = Wait(storage.WriteDeferredAsync("score", Score{2}, FormatType::Json)).data;
    EXPECT_TRUE(pending->Confirm().isSuccess);
    EXPECT_EQ(points(), 2);
    // The handle is used up by the first `Confirm`. A second one returns a failure and logs it,
    // but doesn't throw.
    EXPECT_FALSE(pending->Confirm().isSuccess);
    EXPECT_TRUE(log.Has("Error: [StorageService] Confirm failed for key score with exception. The pending write for"));
}

TEST_F(GameFileStorageTest, ACancelledCallerGetsNoResult) {
    Engine::CancellationSource source;
    auto task = storage.WriteAsync("score", Score{}, FormatType::Json, source.Token());
    // The cancellation comes before the worker has run. The caller sees a cancelled task, and
    // neither success nor failure is logged.
    source.Cancel();
    worker.Finish();
    EXPECT_EQ(task.Status(), Engine::TaskStatus::Cancelled);
    EXPECT_TRUE(log.lines.empty());
}

TEST_F(GameFileStorageTest, PreferencesStoreValuesAndRecords) {
    Engine::Files::Preferences preferences(folder / "preferences.json", errors);
    PlayerPrefsStorage prefs(preferences);
    prefs.Save("text", "a");
    prefs.Save("number", 7);
    prefs.Save("flag", true);
    prefs.Save("score", Score{7, "Ada"});
    EXPECT_EQ(prefs.Load<std::string>("text"), "a");
    // Values are converted between simple types: the number 7 reads as true, and the flag true
    // reads as 1.
    EXPECT_EQ(prefs.Load<bool>("number"), true);
    EXPECT_EQ(prefs.Load<int32_t>("flag"), 1);
    EXPECT_EQ(prefs.Load<Score>("score")->name, "Ada");
    // A text that isn't a `Score` is treated like a missing key and gives an empty result.
    EXPECT_FALSE(prefs.Load<Score>("text") || prefs.Load<Score>("none"));
    // Missing keys give an empty text and the number 0, which `std::to_string` prints with six
    // decimals.
    EXPECT_EQ(prefs.Load<std::string>("none") + std::to_string(prefs.Load<float>("none")), "0.000000");
    prefs.Delete("text");
    prefs.Delete("text");
    // Deleting twice is allowed. A second `Preferences` object reads the file itself, which shows
    // that the deletion has reached the disk.
    EXPECT_EQ(Engine::Files::Preferences(folder / "preferences.json", errors).GetText("text", "none"), "none");
}

}
}
