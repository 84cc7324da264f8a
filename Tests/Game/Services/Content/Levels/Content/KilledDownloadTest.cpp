#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <random>

#include "Tests/Game/Services/Content/Levels/Content/TestContent.h"

namespace Game::Services::Levels::Content {
namespace {

struct Device : Storage::StorageParts {
    ContentStore store;
    ContentFile file = *ContentFile::Find("en", "1.assetbundle");

    explicit Device(const std::filesystem::path& folder)
        : StorageParts(folder), store({folder, folder}, crypto, worker, log) {}

    template <class T>
    T Finish(Engine::Task<T> task) {
        while (!task.IsDone()) worker.Finish();
        return task.Take();
    }

    [[noreturn]] void Download(std::atomic<int>& begun) noexcept {
        for (int version = 0;; ++version) {
            begun = version;
            const std::string name = std::to_string(version);
            Finish(store.Keep(file, TestContent::Bundle({1, name}), name));
        }
    }
};

TEST(KilledDownloadTest, TheStoredLevelIsCompleteAndNeverHasTheHashOfAnotherVersion) {
    const Engine::TemporaryFolder folder;
    Device first(folder.Path());
    first.Finish(first.store.Keep(first.file, TestContent::Bundle({1, "first"}), "first"));
    auto& begun =
        *new (mmap(nullptr, sizeof(int), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) std::atomic<int>;
    std::minstd_rand random(3);
    int inTheMiddle = 0;
    for (int round = 0; round < 100; ++round) {
        begun = 0;
        const pid_t child = fork();
        if (child == 0) Device(folder.Path()).Download(begun);
        while (begun == 0) {
            ASSERT_EQ(waitpid(child, nullptr, WNOHANG), 0) << "the download ended by itself";
            usleep(50);
        }
        // On a slow machine, storing a version takes longer. So the longest wait grows from 0.5 to 16 ms over six
        // rounds.
        usleep(random() % (500u << (round % 6)));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);

        Device after(folder.Path());
        const auto level = after.Finish(after.store.Load(after.file, [](const std::string& bytes) {
            std::string problem;
            const auto bundle = Engine::Assets::BundleFile::Read(std::as_bytes(std::span(bytes)), problem);
            return TestContent::VersionOf(ReadLevel(*bundle, TestContent::Guard()).value());
        }));
        ASSERT_TRUE(level.data) << after.log.lines.back();
        // If the process is killed while a version is being replaced, the stored hash is empty. The next start then
        // downloads the level again.
        if (!level.returnedFileHash.empty()) ASSERT_EQ(level.returnedFileHash, *level.data);
        inTheMiddle += level.returnedFileHash.empty();
    }
    EXPECT_GT(inTheMiddle, 0);
    munmap(&begun, sizeof(int));
}

}
}
