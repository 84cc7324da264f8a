/*
 * Checks when and how a single record travels from memory to its file. `DataServiceBase` holds the
 * data and decides when to write, the storage writes on a worker, and `SaveGuard` writes unsaved
 * changes when the player leaves. Frames and worker run only when a test drives them, through
 * `Run`, `Wait` or `worker.Finish()`, so the state between two steps can be examined. Results are
 * judged by reading the file again, by the logged writes and by the number of published changes.
 * The later tests cover staged records, which hold back other saves until they are confirmed or
 * discarded.
 */
#include "Game/Services/Foundation/Storage/DataServiceBase.h"

#include "Game/Services/Foundation/Storage/SaveGuard.h"
#include "Game/Services/Foundation/Storage/StorageInstaller.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"
#include "Modules/Logging/LogManager.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Storage {
namespace {

using Engine::Task;
using Engine::TaskStatus;

struct Progress {
    // Level 1 is what a missing or reset record yields, so the tests save other values to tell
    // them apart.
    int32_t level = 1;
    float winRate = 0.5f;
    RECORD(Progress);
};
RECORD_MEMBERS(Progress, "Tests.Progress", level, winRate)

struct ProgressLoader : IDataLoader<Progress> {
    explicit ProgressLoader(IStorageService& usedStorage) : storage(usedStorage) {}
    Task<Progress> LoadAsync() override {
        // A read without data, for example because the file doesn't exist yet, gives the default
        // record and not an error.
        const auto read = co_await storage.ReadAsync<Progress>("progress", FormatType::EncryptedJson);
        co_return read.data.value_or(Progress{});
    }
    IStorageService& storage;
};

struct DataServiceTest : StorageFixture {
    ProgressLoader loader{storage};
    DataServiceBase<Progress> service{{.storageKey = "progress"}, storage, loader, frame};
    Engine::Signal<const Engine::Drawing::WindowEvent&> windowEvent;
    Velmora::Lifecycle::ApplicationEventsInvoker events{windowEvent, log, errors};
    // Members are destroyed in reverse order. The guard refers to `service`, `worker` and
    // `windowEvent` and must therefore stay below them, just as `subscription` must stay below
    // `published`.
    SaveGuard guard{{&service}, worker, windowEvent};
    int published = 0;
    Engine::Subscription subscription = service.OnDataChanged([this] { ++published; });

    DataServiceTest() {
        // Loading has to be finished first, because a service that hasn't loaded its record
        // doesn't write it.
        Wait(service.InitializeAsync());
        log.lines.clear();
    }

    // Reads the file again through the loader, so the result doesn't depend on `service.Data()`.
    int32_t Kept() { return Wait(loader.LoadAsync()).level; }
    size_t Writes() const {
        return static_cast<size_t>(
            std::ranges::count_if(log.lines, [](const auto& line) { return line.find("Saved key") != std::string::npos; }));
    }
    // Changes the data at once and returns the task of the save without waiting, so that a test
    // can look at the time in between.
    Task<> Save(int32_t level, SaveOption option) {
        service.Data().level = level;
        return service.SaveData(option);
    }
    void Run(double seconds) {
        // The order matters: the frames let the delay of a debounced save elapse, and only then
        // does the worker have a write to finish.
        frame.Run(seconds);
        worker.Finish();
    }
    void Leave() { windowEvent.Fire(Engine::Drawing::FocusEvent{false}); }
    // Makes the next write of the record fail: its temporary file is a link to /dev/full. The failed write deletes this
    // link, so later writes succeed.
    void FillDisk() {
        std::filesystem::create_directories(folder / "Data");
        std::filesystem::create_symlink("/dev/full", folder / "Data/progress.bin.tmp");
    }
};

TEST_F(DataServiceTest, ABurstOfChangesIsWrittenOnce) {
    auto first = Save(2, SaveOption::Debounce);
    Run(0.1);
    auto second = Save(3, SaveOption::Debounce);
    EXPECT_EQ(Writes(), 0u);
    // The second save doesn't start the delay anew. Nothing was written after 0.1 seconds, yet
    // 0.03 more are enough to finish both with one write and one notification.
    Run(0.03);
    EXPECT_TRUE(first.IsDone() && second.IsDone());
    EXPECT_EQ(Writes(), 1u);
    EXPECT_EQ(published, 1);
    EXPECT_EQ(Kept(), 3);
}

TEST_F(DataServiceTest, AnImmediateSaveReplacesPendingOnes) {
    auto waiting = Save(2, SaveOption::Debounce);
    Wait(Save(3, SaveOption::Immediately));
    // The immediate save writes the same record including the earlier change, so the pending save
    // is cancelled and doesn't write again later.
    EXPECT_EQ(waiting.Status(), TaskStatus::Cancelled);
    Run(1);
    EXPECT_EQ(Writes(), 1u);
    EXPECT_EQ(Kept(), 3);
}

TEST_F(DataServiceTest, ASaveIsWrittenEvenIfItsTaskIsDestroyedEarlier) {
    auto first = Save(2, SaveOption::Immediately);
    {
        const auto second = Save(3, SaveOption::Immediately);
    }
    Wait(std::move(first));
    // The level was already 3 in memory when this write ran. It is still 2 in the file, so a save
    // takes its contents at the time of the call.
    EXPECT_EQ(Kept(), 2);
    Run(1);
    EXPECT_EQ(Kept(), 3);
}

TEST_F(DataServiceTest, AFailedWriteIsRepeatedWhenThePlayerLeaves) {
    Wait(Save(2, SaveOption::Immediately));
    FillDisk();
    EXPECT_THROW(Wait(Save(3, SaveOption::Immediately)), StorageServiceException);
    // Only a successful write is published, and a failed one leaves the previous file intact.
    EXPECT_EQ(published, 1);
    EXPECT_EQ(Kept(), 2);
    EXPECT_TRUE(log.Has("No space left on device"));
    // No new save is requested here. The failed change still counts as unsaved, and that makes the
    // guard write it.
    Leave();
    EXPECT_EQ(Kept(), 3);
    EXPECT_EQ(published, 2);
}

TEST_F(DataServiceTest, SeveralRecordsCanBeSavedTogether) {
    // A second record with its own key in the same storage. It reuses `Progress`, with the coins
    // in `level`.
    DataServiceBase<Progress> purse{{.storageKey = "purse"}, storage, loader, frame};
    Wait(purse.InitializeAsync());
    const auto save = [&](int32_t level, int32_t coins) {
        service.Data().level = level;
        purse.Data().level = coins;
        return RecordSaver::SaveTogether({&service.Saver(), &purse.Saver()});
    };
    const auto kept = [&] {
        return std::pair(Kept(), Wait(storage.ReadAsync<Progress>("purse", FormatType::EncryptedJson)).data->level);
    };
    Wait(save(2, 20));
    EXPECT_EQ(kept(), std::pair(2, 20));

    // If two records could not be saved together, the next save of one of them also writes the other.
    FillDisk();
    EXPECT_THROW(Wait(save(3, 30)), StorageServiceException);
    // Only the file of `progress` was blocked, but `purse` must keep 20 as well: either both
    // records change or neither does.
    EXPECT_EQ(kept(), std::pair(2, 20));
    Wait(purse.SaveData(SaveOption::Immediately));
    EXPECT_EQ(kept(), std::pair(3, 30));

    // While `service` has a staged record, `together` has to wait. `alone` waits, too: the unsaved changes of `purse`
    // must be written together with those of `service`.
    auto staged = Wait(service.SaveDataImmediatelyDeferred({.level = 9}));
    auto together = save(4, 40);
    auto alone = purse.SaveData(SaveOption::Immediately);
    worker.Finish();
    EXPECT_FALSE(together.IsDone() || alone.IsDone());
    // Discarding drops the staged 9 and releases both waiting saves, which then store 4 and 40.
    staged->Discard();
    worker.Finish();
    EXPECT_TRUE(together.IsDone() && alone.IsDone());
    EXPECT_EQ(kept(), std::pair(4, 40));
}

TEST_F(DataServiceTest, AnInvalidNumberDoesNotPreventASave) {
    service.Data().winRate = std::numeric_limits<float>::quiet_NaN();
    Wait(Save(2, SaveOption::Immediately));
    EXPECT_EQ(Kept(), 2);
    // JSON can't express NaN. The member is replaced with 0 and named in the log, and the rest of
    // the record is saved normally.
    EXPECT_TRUE(log.Has("'progress' had an invalid number at winRate, replaced with 0"));
}

TEST_F(DataServiceTest, OnlyPendingChangesAreWrittenWhenThePlayerLeaves) {
    Leave();
    EXPECT_EQ(Writes(), 0u);
    auto waiting = Save(2, SaveOption::Debounce);
    Leave();
    EXPECT_EQ(Kept(), 2);
    Run(1);
    // The task of the debounced save ends as succeeded, not cancelled, because leaving has written
    // its change. When the delay ends there is nothing left to write.
    EXPECT_EQ(waiting.Status(), TaskStatus::Succeeded);
    EXPECT_EQ(Writes(), 1u);
}

// Changes the record as soon as the focus changes and then waits for a source that nobody
// completes, so its task never ends.
struct SlowListener : Velmora::Lifecycle::IApplicationEventsListener {
    explicit SlowListener(DataServiceBase<Progress>& usedService) : service(usedService) {}
    Task<> OnFocus(bool) override {
        service.Data().level = 2;
        service.RequestSave();
        co_await never.Wait();
    }
    DataServiceBase<Progress>& service;
    Engine::TaskSource<> never;
};

TEST_F(DataServiceTest, AStuckListenerDoesNotBlockTheSaveWhenThePlayerLeaves) {
    SlowListener slow(service);
    const auto listening = events.AddListener(slow, Velmora::Lifecycle::ListenerPriorityLevel::Normal);
    Leave();
    // The change made by the listener is in the file although its task is still waiting: the guard
    // can't depend on listeners finishing.
    EXPECT_EQ(Kept(), 2);
    service.Data().level = 3;
    service.RequestSave();
    // A pause has to trigger the write too, even with the earlier focus listener still unfinished.
    windowEvent.Fire(Engine::Drawing::PauseEvent{true});
    EXPECT_EQ(Kept(), 3);
}

TEST_F(DataServiceTest, TheLastChangesAreWrittenWhenTheApplicationEnds) {
    // Declared outside the block, so the log outlives the container and can still record the write
    // made during its destruction.
    Velmora::Logging::LogManager logs(folder.Path(), Velmora::Logging::InTerminal::No);
    {
        Engine::Container container;
        container.Instance(frame);
        container.Instance(logs);
        container.Instance(windowEvent);
        container.Instance(events);
        InstallStorage(container, folder.Path());
        container.Single<ProgressLoader>(
            [](Engine::Container& c) { return std::make_unique<ProgressLoader>(c.Get<IStorageService>()); });
        container
            .Single<DataServiceBase<Progress>>([](Engine::Container& c) {
                return std::make_unique<DataServiceBase<Progress>>(RecordSaver::Settings{.storageKey = "progress"},
                                                                   c.Get<IStorageService>(), c.Get<ProgressLoader>(),
                                                                   c.Get<Engine::Frame>());
            })
            .As<IUnsavedChanges>();
        container.Start();
        auto& progress = container.Get<DataServiceBase<Progress>>();
        const auto loading = progress.InitializeAsync();
        // Without this the record wouldn't be loaded yet, and its changes wouldn't be written.
        container.Get<Engine::Worker>().Finish();
        progress.Data().level = 9;
        // No frame runs after this request, so the delay can't elapse. The write must come from
        // destroying the container at the end of the block.
        progress.RequestSave();
    }
    EXPECT_NE(folder.Read("Current.log").find("Saved key 'progress'"), std::string::npos);
}

TEST_F(DataServiceTest, OtherSavesWaitUntilAStagedRecordIsConfirmedOrDiscarded) {
    for (const bool confirms : {true, false}) {
        Wait(Save(2, SaveOption::Immediately));
        auto cutOff = Save(3, SaveOption::Debounce);
        // Staging cancels the pending debounced save but leaves the data in memory at 3. The
        // staged 50 is not visible there before `Confirm`.
        auto staged = Wait(service.SaveDataImmediatelyDeferred(Progress{50}));
        EXPECT_EQ(cutOff.Status(), TaskStatus::Cancelled);
        EXPECT_EQ(service.Data().level, 3);
        // A service can have only one staged record at a time.
        EXPECT_THROW(Wait(service.SaveDataImmediatelyDeferred(Progress{60})), std::logic_error);
        auto waiting = Save(4, SaveOption::Immediately);
        worker.Finish();
        EXPECT_FALSE(waiting.IsDone());

        EXPECT_TRUE((confirms ? staged->Confirm() : staged->Discard()).isSuccess);
        // Discarding after the decision is accepted and changes nothing: a confirmed 50 stays.
        EXPECT_TRUE(staged->Discard().isSuccess);
        worker.Finish();
        EXPECT_TRUE(waiting.IsDone());
        // Confirming also replaces the data in memory. The waiting save then writes 50, although
        // the level was 4 when it was requested; after a discard it writes 4.
        EXPECT_EQ(Kept(), confirms ? 50 : 4);
        EXPECT_EQ(service.Data().level, confirms ? 50 : 4);
    }
}

TEST_F(DataServiceTest, PendingChangesAreWrittenIfStagingFailsOrIsNeverConfirmed) {
    service.Data().level = 2;
    service.RequestSave();
    FillDisk();
    // The staging write is the one that meets the full disk. The request it had pushed aside must
    // become active again, so 2 is written later.
    EXPECT_THROW(Wait(service.SaveDataImmediatelyDeferred(Progress{50})), StorageServiceException);
    Run(1);
    EXPECT_EQ(Kept(), 2);

    service.Data().level = 3;
    service.RequestSave();
    // Destroying the staged record without confirming it has the effect of a discard, so the
    // pending 3 is written and the 50 is lost.
    Wait(service.SaveDataImmediatelyDeferred(Progress{50})).reset();
    Run(1);
    EXPECT_EQ(Kept(), 3);
}

TEST_F(DataServiceTest, AResetAlsoReplacesTheBackupCopy) {
    Wait(Save(7, SaveOption::Immediately));
    Wait(service.ResetSavedToDefault());
    EXPECT_EQ(Kept(), 1);
    // Restoring brings back the backup. It must hold the default level 1 by now, or the old 7
    // would return after a reset.
    Wait(storage.RestoreAsync("progress"));
    EXPECT_EQ(Kept(), 1);
    Wait(service.DeleteData());
    // After a deletion there are no unsaved changes, so leaving must not create the file again.
    Leave();
    EXPECT_FALSE(std::filesystem::exists(folder / "Data/progress.bin"));
}

TEST_F(DataServiceTest, ASaveBeforeLoadingDoesNotOverwriteTheRecord) {
    Wait(Save(7, SaveOption::Immediately));
    DataServiceBase<Progress> next{{.storageKey = "progress"}, storage, loader, frame};
    // `next` still holds the default level 1. Its save completes without writing, otherwise the 7
    // in the file would be lost.
    Wait(next.SaveData(SaveOption::Immediately));
    EXPECT_EQ(Kept(), 7);
    Wait(next.InitializeAsync());
    EXPECT_EQ(next.Data().level, 7);
}

}
}
