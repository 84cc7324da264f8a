#include "Modules/AssetService/ImmutableFileCache.h"

#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Engine/Frame/LiveFrame.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Velmora::AssetService {
namespace {

// One run of the game.
struct Session {
    explicit Session(const std::filesystem::path& folder, uint16_t version = 1,
                     std::chrono::days validFor = std::chrono::days(30)) {
        cache.Initialize(folder, version, live.clock.UtcNow() - validFor);
    }

    std::string Get(CacheKey128 key) { return live.Finish(cache.Get(key)).value_or("-"); }
    bool Set(CacheKey128 key, std::string data) { return live.Finish(cache.Set(key, std::move(data))); }
    // Waits until new entries have been written, which happens once a second.
    void Pass() {
        const double end = live.frame.Time() + 1.1;
        live.RunUntil([&] { return live.frame.Time() > end; });
        worker.Finish();
    }

    Engine::LiveFrame live;
    Engine::Worker worker{live.frame};
    Logging::LogRecorder log;
    ImmutableFileCache cache{live.frame, worker, log};
};

// The cache stores the entries of all these keys in the folder "3a".
CacheKey128 Key(uint64_t number) { return {number << 8 | 0x3a, 0}; }

struct ImmutableFileCacheTest : testing::Test {
    void Fill(int count) {
        Session run(folder.Path());
        for (int i = 0; i < count; ++i) EXPECT_TRUE(run.Set(Key(i), "entry " + std::to_string(i)));
        run.Pass();
    }

    Engine::TemporaryFolder folder;
};

TEST_F(ImmutableFileCacheTest, EntriesAreKeptUnchangedForLaterRuns) {
    Fill(300);
    EXPECT_TRUE(std::filesystem::exists(folder / "3a/data1.dat"));
    Session later(folder.Path());
    EXPECT_FALSE(later.Set(Key(7), "something else"));
    for (const int i : {0, 7, 255, 256, 299}) EXPECT_EQ(later.Get(Key(i)), "entry " + std::to_string(i));
    EXPECT_EQ(later.Get(Key(300)), "-");
    EXPECT_TRUE(later.Set(Key(300), "one more"));
    EXPECT_EQ(later.Get(Key(300)), "one more");
    later.Pass();
    EXPECT_EQ(Session(folder.Path()).Get(Key(300)), "one more");
    EXPECT_THROW(later.live.Finish(later.cache.Get({})), std::invalid_argument);
}

TEST_F(ImmutableFileCacheTest, EntriesThatAreTooOldOrHaveAnotherVersionAreDropped) {
    Fill(2);
    EXPECT_EQ(Session(folder.Path(), 2).Get(Key(1)), "-");
    EXPECT_FALSE(std::filesystem::exists(folder / "3a/data0.dat"));
    Fill(2);
    EXPECT_EQ(Session(folder.Path(), 1, std::chrono::days(0)).Get(Key(1)), "-");
}

TEST_F(ImmutableFileCacheTest, FilesThatAreDamagedWhileTheGameRunsDoNotAffectNewEntries) {
    Fill(1);
    {
        Session run(folder.Path());
        EXPECT_TRUE(run.Set(Key(1), "new"));
        std::filesystem::remove(folder / "3a/data0.dat");
        EXPECT_EQ(run.Get(Key(0)), "-");
        folder.Write("3a/index.dat", folder.Read("3a/index.dat") + "half a record of a full disk");
        run.Pass();
    }
    EXPECT_EQ(Session(folder.Path()).Get(Key(1)), "new");
}

TEST_F(ImmutableFileCacheTest, TheSystemMayDeleteTheFolderWhileTheGameRuns) {
    Fill(2);
    Session run(folder.Path());
    EXPECT_EQ(run.Get(Key(0)), "entry 0");
    std::filesystem::remove_all(folder / "3a");
    EXPECT_EQ(run.Get(Key(1)), "-");
    EXPECT_TRUE(run.Set(Key(1), "new"));
    run.Pass();
    EXPECT_EQ(Session(folder.Path()).Get(Key(1)), "new");
}

TEST_F(ImmutableFileCacheTest, OnlyDamagedEntriesAreLost) {
    const auto number = [](auto value) { return std::string(reinterpret_cast<const char*>(&value), sizeof value); };
    const struct {
        const char* what;
        const char* file;
        std::function<void(std::string&)> damage;
        std::string first, second;
    } cases[] = {
        {"data cut off", "3a/data0.dat", [](std::string& file) { file.pop_back(); }, "entry 0", "-"},
        {"index cut off", "3a/index.dat", [](std::string& file) { file.pop_back(); }, "entry 0", "-"},
        {"a length that is too large", "3a/index.dat",
         [&](std::string& file) { file.replace(38, 4, number(int32_t{0x7fffffff})); }, "-", "entry 1"},
        {"a negative length", "3a/index.dat", [&](std::string& file) { file.replace(38, 4, number(int32_t{-5})); }, "-",
         "entry 1"},
        {"an offset that is too large", "3a/index.dat",
         [&](std::string& file) { file.replace(30, 8, number(int64_t{0x7fffffffffffffff})); }, "-", "entry 1"},
        {"no data at all", "3a/data0.dat", [](std::string& file) { file.clear(); }, "-", "-"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        std::filesystem::remove_all(folder / "3a");
        Fill(2);
        std::string bytes = folder.Read(each.file);
        each.damage(bytes);
        folder.Write(each.file, bytes);
        {
            Session run(folder.Path());
            EXPECT_EQ(run.Get(Key(0)), each.first);
            EXPECT_EQ(run.Get(Key(1)), each.second);
            EXPECT_TRUE(run.Set(Key(9), "new"));
            run.Pass();
        }
        Session next(folder.Path());
        EXPECT_EQ(next.Get(Key(0)), each.first);
        EXPECT_EQ(next.Get(Key(1)), each.second);
        EXPECT_EQ(next.Get(Key(9)), "new");
        EXPECT_TRUE(next.log.lines.empty()) << next.log.lines[0];
    }
}

}
}
