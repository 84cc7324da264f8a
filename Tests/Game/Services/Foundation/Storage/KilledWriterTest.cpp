#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <random>

#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Storage {
namespace {

// Repeats the number of the day many times, so that the test can detect a partly written record.
struct Diary {
    int32_t day = 0;
    std::vector<int32_t> days;
    void Write(int32_t today) {
        day = today;
        days.assign(static_cast<size_t>(500 + today % 500), today);
    }
    RECORD(Diary);
};
RECORD_MEMBERS(Diary, "Tests.Diary", day, days)

struct DiaryLoader : IDataLoader<Diary> {
    explicit DiaryLoader(IStorageService& usedStorage) : storage(usedStorage) {}
    Engine::Task<Diary> LoadAsync() override {
        auto read = co_await storage.ReadAsync<Diary>("diary", FormatType::EncryptedJson);
        co_return std::move(read.data).value_or(Diary{});
    }
    IStorageService& storage;
};

// The writer's progress, in memory that it shares with the test.
struct WriterProgress {
    std::atomic<int32_t> begun;
    std::atomic<int32_t> saved;
};

struct Writer : StorageParts {
    DiaryLoader loader{storage};
    DataServiceBase<Diary> service{{.storageKey = "diary", .debounceSeconds = 0}, storage, loader, frame};

    explicit Writer(const std::filesystem::path& path) : StorageParts(path) { Wait(service.InitializeAsync()); }

    [[noreturn]] void Write(WriterProgress& progress) noexcept {
        for (int32_t day = service.Data().day + 1;; ++day) {
            progress.begun = day;
            if (day % 3 == 0) {
                Diary staged;
                staged.Write(day);
                Wait(service.SaveDataImmediatelyDeferred(std::move(staged)))->Confirm();
            } else {
                service.Data().Write(day);
                auto save = service.SaveData(day % 3 == 1 ? SaveOption::Immediately : SaveOption::Debounce);
                while (!save.IsDone()) {
                    frame.Run(0.01);
                    worker.Finish();
                }
            }
            progress.saved = day;
        }
    }
};

TEST(KilledWriterTest, NoRecordIsLostOrHalfWritten) {
    const Engine::TemporaryFolder folder;
    auto& progress = *new (mmap(nullptr, sizeof(WriterProgress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
                         WriterProgress{};
    std::minstd_rand random(7);
    int32_t inTheMiddle = 0;
    for (int round = 0; round < 200; ++round) {
        const pid_t child = fork();
        if (child == 0) Writer(folder.Path()).Write(progress);
        while (progress.begun == progress.saved) {
            ASSERT_EQ(waitpid(child, nullptr, WNOHANG), 0) << "the writer ended by itself";
            usleep(50);
        }
        usleep(random() % 500);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);

        Writer reader(folder.Path());
        const Diary& diary = reader.service.Data();
        ASSERT_TRUE(reader.log.Has("Loaded key 'diary'") || progress.saved == 0) << reader.log.lines.front();
        ASSERT_GE(diary.day, progress.saved);
        ASSERT_LE(diary.day, progress.begun);
        Diary whole;
        if (diary.day > 0) whole.Write(diary.day);
        ASSERT_TRUE(diary.days == whole.days);
        inTheMiddle += progress.begun != progress.saved;
        progress.begun = progress.saved = diary.day;
    }
    EXPECT_GT(inTheMiddle, 100);
    munmap(&progress, sizeof(WriterProgress));
}

}
}
