#include "Modules/Storage/StorageService.h"

#include <gtest/gtest.h>

#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Velmora::Storage {
namespace {

struct Note {
    std::string text;
    RECORD(Note);
};
RECORD_MEMBERS(Note, "Tests.Note", text)

struct Weight {
    float weight = 0;
    RECORD(Weight);
};
RECORD_MEMBERS(Weight, "Tests.Weight", weight)

struct StorageServiceTest : testing::Test {
    Engine::TemporaryFolder folder;
    Logging::LogRecorder log;
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr) {}};
    Engine::Frame frame{clock, errors};
    Engine::Worker worker{frame};
    Engine::Files::Preferences preferences{folder / "preferences.json", errors};
    GZipJsonFileStorageAdapter adapter;
    StorageService service{preferences, folder.Path(), adapter, nullptr, worker, log};

    template <class T>
    T Wait(Engine::Task<T> task) {
        worker.Finish();
        return task.Take();
    }
};

TEST_F(StorageServiceTest, PlayerPrefsAndNativeStorageShareTheirKeys) {
    SyncStorage& prefs = service.Sync(SyncStorageType::PlayerPrefs);
    SyncStorage& native = service.Sync(SyncStorageType::NativeStorage);
    EXPECT_TRUE(prefs.TrySave("flag", true) && native.TrySave("text", "a") && native.TrySave("half", 0.5f));
    EXPECT_EQ(native.TryLoad<int32_t>("flag").data, 1);
    EXPECT_EQ(prefs.TryLoad<std::string>("text").data, "a");
    EXPECT_EQ(prefs.TryLoad<float>("half").data, 0.5f);
    EXPECT_TRUE(prefs.TryDelete("text"));
    EXPECT_FALSE(native.TryDelete("text") || native.TryLoad<std::string>("text").isSuccess);
    EXPECT_TRUE(log.Has("There is no key: 'text'. Key will not be deleted!"));
}

TEST_F(StorageServiceTest, RecordsAreSavedInTheDataFolder) {
    IAsyncStorage& files = service.Async(AsyncStorageType::FileStorage);
    auto saved = files.TrySave("folder/note", Note{"one"});
    auto loaded = files.TryLoad<Note>("folder/note");
    worker.Finish();
    EXPECT_TRUE(saved.Take());
    EXPECT_EQ(loaded.Take().data.text, "one");

    folder.Write("Data/folder/note.data", "damage");
    EXPECT_FALSE(Wait(files.TryLoad<Note>("folder/note")).isSuccess);
    EXPECT_TRUE(log.Has("the file is damaged"));
    EXPECT_FALSE(Wait(files.TrySave("../note", Note{})));
    EXPECT_TRUE(Wait(files.TryDelete("none")));
    Wait(service.ClearAllStorages());
    EXPECT_FALSE(std::filesystem::exists(folder / "Data"));
}

TEST_F(StorageServiceTest, AsyncStoragesAlsoAcceptTextsNumbersAndBooleans) {
    AsyncPlayerPrefsStorage records(service.Sync(SyncStorageType::PlayerPrefs));
    for (IAsyncStorage* storage : {&service.Async(AsyncStorageType::FileStorage), static_cast<IAsyncStorage*>(&records)}) {
        const auto keeps = [&](auto value) {
            const bool isSaved = Wait(storage->TrySave("value", value));
            const auto loaded = Wait(storage->TryLoad<decltype(value)>("value"));
            return isSaved && loaded.isSuccess && loaded.data == value;
        };
        EXPECT_TRUE(keeps(std::string("a")) && keeps(5) && keeps(0.5f) && keeps(true));
        EXPECT_FALSE(Wait(storage->TrySave("weight", Weight{NAN})));
    }
    IAsyncStorage& files = service.Async(AsyncStorageType::FileStorage);
    EXPECT_FALSE(Wait(files.TrySave("not finite", NAN)));
    EXPECT_FALSE(Wait(files.TryLoad<Note>("none")).isSuccess);
}

TEST_F(StorageServiceTest, ACancelledSaveDoesNotWriteTheFile) {
    IAsyncStorage& files = service.Async(AsyncStorageType::FileStorage);
    std::atomic<bool> isFree = false;
    auto busy = worker.Run([&] { isFree.wait(false); });
    Engine::CancellationSource source;
    auto saved = files.TrySave("note", Note{"one"}, source.Token());
    source.Cancel();
    EXPECT_FALSE(saved.Take());
    isFree = true;
    isFree.notify_all();
    worker.Finish();
    EXPECT_FALSE(std::filesystem::exists(folder / "Data/note.data"));
}

TEST_F(StorageServiceTest, RecordsCanBeKeptInThePreferences) {
    AsyncPlayerPrefsStorage records(service.Sync(SyncStorageType::PlayerPrefs));
    EXPECT_TRUE(Wait(records.TrySave("note", Note{"one"})));
    EXPECT_EQ(preferences.GetText("note"), R"({"text":"one"})");
    EXPECT_EQ(Wait(records.TryLoad<Note>("note")).data.text, "one");
}

TEST_F(StorageServiceTest, AllOperationsFailForTheStorageTypeNone) {
    SyncStorage& sync = service.Sync(SyncStorageType::None);
    IAsyncStorage& async = service.Async(AsyncStorageType::None);
    EXPECT_FALSE(sync.TrySave("a", 1) || sync.TryLoad<int32_t>("a").isSuccess || sync.TryDelete("a"));
    EXPECT_FALSE(Wait(async.TrySave("a", Note{})) || Wait(async.TryLoad<Note>("a")).isSuccess || Wait(async.TryDeleteAll()));
}

}
}
