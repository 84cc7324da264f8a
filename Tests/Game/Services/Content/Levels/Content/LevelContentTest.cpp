#include "Tests/Engine/Web/CannedServer.h"
#include "Tests/Game/Services/Content/Levels/Content/TestContent.h"

namespace Game::Services::Levels::Content {
namespace {

struct LevelContentTest : testing::Test {
    Engine::TemporaryFolder device;
    Engine::TemporaryFolder served;
    Platform::Backend::Server backend{{.gameEndPoint = "game", .content = served.Path()}};
    TestContent shipped{device / "Application/EN", TestContent::Form::Sealed};
    TestContent content{served / "quillbrook/android/EN", TestContent::Form::Plain};
    std::unique_ptr<LevelsRun> run;

    void Start(bool isOnline = true, const std::string& url = "") {
        run.reset();
        run = std::make_unique<LevelsRun>(device.Path(), url.empty() ? backend.Url() + "/content" : url);
        run->isOnline = isOnline;
        run->live.Finish(run->provider.InitAsync("en"));
    }
    void DownloadNext(int32_t firstIndex = 0) { run->live.Finish(run->provider.DownloadNextLevelsAsync(firstIndex)); }
    int CallsTo(const std::string& name) { return backend.CallsTo("content/quillbrook/android/EN/" + name); }
    void Damage(const std::string& name) {
        const std::string file = "Data/EN/" + name;
        device.Write(file, device.Read(file).substr(0, 40));
    }
};

TEST_F(LevelContentTest, AChangedLevelIsDownloaded) {
    shipped.Write({{1, "shipped"}, {2, "shipped"}}, "IncludedBasicLevelMap");
    Start(false);
    EXPECT_EQ(run->Play(0), "shipped");
    EXPECT_EQ(run->Play(2), "");

    content.Write({{1, "shipped"}, {2, "better"}, {3, "new"}});
    Start();
    EXPECT_EQ(run->Play(0), "shipped") << "the server has the same version of this level";
    DownloadNext();
    EXPECT_EQ(run->provider.BasicMapLevels().size(), 3u);
    EXPECT_EQ(run->Play(2), "new");
    EXPECT_EQ(run->Play(1), "better");
    Start(false);
    EXPECT_EQ(run->Play(0) + run->Play(1) + run->Play(2), "shippedbetternew");

    // When the server offers the shipped version of the level again, the downloaded version is deleted.
    content.Write({{1, "shipped"}, {2, "shipped"}, {3, "new"}});
    Start();
    DownloadNext();
    EXPECT_FALSE(std::filesystem::exists(device / "Data/EN/2.assetbundle"));
    EXPECT_EQ(run->Play(1), "shipped");
}

TEST_F(LevelContentTest, AnInterruptedDownloadKeepsTheOldLevel) {
    content.Write({{1, "old"}});
    Start();
    EXPECT_EQ(run->Play(0), "old");
    content.Write({{1, "new"}});

    Start();
    backend.SimulateFault({.route = "1.assetbundle", .delaySeconds = 60});
    auto download = run->provider.DownloadNextLevelsAsync(0);
    EXPECT_TRUE(run->live.RunUntil([&] { return CallsTo("1.assetbundle") == 2; }));
    download = {};
    Start(false);
    EXPECT_EQ(run->Play(0), "old");

    const std::string bundle = TestContent::Bundle({1, "new"});
    const std::string header = "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(bundle.size()) + "\r\n\r\n";
    const std::pair<std::string, std::string_view> answers[] = {
        {header + bundle.substr(0, bundle.size() / 2), "data_corruption_error"},
        {"HTTP/1.1 500 No\r\nContent-Length: 0\r\n\r\n", "server_error"},
        {"", "no_response_error"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 15\r\n\r\nPlease sign in.", ""},
    };
    for (const auto& [answer, errorType] : answers) {
        const auto file = ContentFile::Find("en", "1.assetbundle");
        Engine::Web::CannedServer canned({answer});
        Start();
        run->live.Finish(run->server.HashOf(*file, 5));  // loads the manifest from `backend`, not from `canned`
        run->configuration.contentDownloadConfig.baseUrl = canned.Url();
        std::vector<std::string_view> errors;
        const auto reported = run->server.downloadFinished.Subscribe(
            [&](const AssetDownload& download) { errors.push_back(download.errorType); });
        EXPECT_FALSE(run->live.Finish(run->loader.TryUpdateFileAsync("en", "1.assetbundle", 1)));
        EXPECT_EQ(errors, std::vector{errorType});
        EXPECT_EQ(run->Play(0), "old");
    }
    Start();
    DownloadNext();
    EXPECT_EQ(run->Play(0), "new");
}

TEST_F(LevelContentTest, DamagedFilesAreDownloadedAgain) {
    shipped.Write({{1, "shipped"}}, "IncludedBasicLevelMap");
    content.Write({{1, "better"}, {2, "new"}});
    Start();
    DownloadNext();
    for (const std::string name : {"1.assetbundle", "BasicLevelMap.json", "DownloadedFilesManifest.json",
                                   "RemoteFilesManifest.json", "RemoteFilesManifestHash.json"}) {
        Damage(name);
        Start(false);
        EXPECT_TRUE(run->Play(0) == "shipped" || run->Play(0) == "better") << name;
        Damage(name);
        Start();
        DownloadNext();
        EXPECT_EQ(run->Play(0) + run->Play(1), "betternew") << name;
        Start(false);
        EXPECT_EQ(run->Play(0) + run->Play(1), "betternew") << name;
    }
}

TEST_F(LevelContentTest, AListWithoutLevelsIsIgnored) {
    content.Write({{1, "old"}});
    Start();
    DownloadNext();
    for (const char* list : {"{}", R"({"levels":[]})", R"({"levels":[{"id":""}]})", "[]", "<html>"}) {
        content.Write({{1, "old"}, {2, list}});
        served.Write("quillbrook/android/EN/BasicLevelMap.json", list);
        Start();
        DownloadNext();
        EXPECT_EQ(run->Play(0), "old") << list;
        Start(false);
        EXPECT_EQ(run->Play(0), "old") << list;
    }
    device.Write("Data/EN/BasicLevelMap.json", TestContent::Guard().EncryptJsonToBase64("{}"));
    content.Write({{1, "old"}});
    Start();
    EXPECT_EQ(run->Play(0), "old");
}

TEST_F(LevelContentTest, TheManifestIsDownloadedOnlyWhenItHasChanged) {
    content.Write({{1, "old"}});
    // The first request for the manifest fails, although its hash has arrived. The manifest must be requested again.
    backend.SimulateFault({.route = "FilesManifest.json", .status = 503});
    Start();
    EXPECT_TRUE(run->provider.BasicMapLevels().empty());
    EXPECT_EQ(run->Play(0), "old");
    const int calls = CallsTo("FilesManifest.json");
    Start();
    Start();
    EXPECT_EQ(CallsTo("FilesManifest.json"), calls);
    content.Write({{1, "new"}});
    Start();
    DownloadNext();
    EXPECT_EQ(CallsTo("FilesManifest.json"), calls + 1);
}

TEST_F(LevelContentTest, RequestsForTheSameFileShareOneDownload) {
    content.Write({{1, "new"}});
    Start();
    backend.SimulateFault({.route = "1.assetbundle", .delaySeconds = 60});
    const auto update = [&](int32_t timeout) { return run->loader.TryUpdateFileAsync("en", "1.assetbundle", timeout); };
    auto first = update(5);
    EXPECT_TRUE(run->live.RunUntil([&] { return CallsTo("1.assetbundle") == 1; }));
    auto second = update(1000);
    auto impatient = update(1);  // the timeout is 1 second of game time, which passes quickly here
    EXPECT_FALSE(run->live.Finish(std::move(impatient)));
    EXPECT_FALSE(first.IsDone());
    backend.EndFaults();
    EXPECT_TRUE(run->live.Finish(std::move(second)));
    EXPECT_TRUE(run->live.Finish(std::move(first)));
    EXPECT_EQ(CallsTo("1.assetbundle"), 1);
}

TEST_F(LevelContentTest, EachCallDownloadsAtMostThreeOfTheNextLevels) {
    std::vector<TestLevel> levels;
    for (int32_t id = 1; id <= 60; ++id) levels.push_back({id, "shipped"});
    shipped.Write(levels, "IncludedBasicLevelMap");
    for (const int32_t id : {3, 5, 6, 7, 60}) levels[id - 1].version = "better";
    content.Write(levels);
    Start();
    const auto count = [&] {
        const std::filesystem::directory_iterator files(device / "Data/EN");
        return std::ranges::count_if(files, [](const auto& file) { return file.path().extension() == ".assetbundle"; });
    };
    DownloadNext(1);
    EXPECT_EQ(count(), 3);
    DownloadNext(1);
    EXPECT_EQ(count(), 4);
    DownloadNext(1);  // checks only the next 50 levels, so it does not reach level 60
    DownloadNext(-1);
    DownloadNext(60);
    EXPECT_EQ(count(), 4);
    EXPECT_EQ(run->Play(6), "better");
}

TEST_F(LevelContentTest, TheNewestAvailableListIsUsed) {
    shipped.Write({{1, "shipped"}}, "IncludedBasicLevelMap");
    content.Write({{1, "shipped"}, {2, "new"}}, "Summer");
    const auto sizeOfMap = [&](const std::string& name, bool isOnline) {
        run = std::make_unique<LevelsRun>(device.Path(), backend.Url() + "/content");
        run->isOnline = isOnline;
        run->configuration.levelMapFileNamesEn.basic = name;
        run->live.Finish(run->provider.InitAsync("en"));
        DownloadNext();
        return run->provider.BasicMapLevels().size();
    };
    EXPECT_EQ(sizeOfMap("Summer.json", false), 1u);
    EXPECT_EQ(sizeOfMap("Summer.json", true), 2u);
    EXPECT_EQ(sizeOfMap("Winter", true), 2u);  // no list has this name, so the previous list is used
    EXPECT_EQ(sizeOfMap("../../Summer", true), 2u);
    EXPECT_EQ(sizeOfMap("", false), 2u);
}

TEST_F(LevelContentTest, AnInvalidEntryOfTheListAffectsNoOtherLevel) {
    shipped.Write({{1, "one"}, {2, "two"}, {3, "three"}}, "IncludedBasicLevelMap");
    LevelMapData map;
    for (const auto& [id, type] : {std::pair("1", "hard"), {" ", "1"}, {"2", "3"}, {"1", "1"}, {"../1", "1"}, {"3", ""}}) {
        map.levels.push_back({.id = id, .type = type, .movesLimit = 7, .lockerSeeds = {5, 6}});
    }
    device.Write("Application/EN/IncludedBasicLevelMap.json", TestContent::Guard().EncryptJsonToBase64(Engine::ToJson(map)));
    Start(false);
    using enum Core::Levels::LevelDifficulty;
    EXPECT_EQ(run->provider.GetLevelDifficulty(9), Easy);
    EXPECT_EQ(run->Play(0) + run->Play(1) + run->Play(2) + run->Play(3), "onetwothree");
    const std::pair<int32_t, Core::Levels::LevelDifficulty> difficulties[] = {
        {0, Standard}, {1, Hard2}, {3, Standard}, {4, Standard}};
    for (const auto& [index, difficulty] : difficulties)
        EXPECT_EQ(run->provider.GetLevelDifficulty(index), difficulty) << index;

    const auto level = run->live.Finish(run->provider.LoadActualLevelDataAsync(1));
    EXPECT_EQ(level->level.movesLimit, 7);
    EXPECT_EQ(level->level.lockersLevelSeed, 5);
    EXPECT_EQ(level->level.paywallLevelSeed, -1);
    EXPECT_EQ(level->level.bundleHash, "two");
    EXPECT_EQ(run->provider.LevelID(), 2);
}

TEST_F(LevelContentTest, TheLanguageChangesOnlyIfTheNewLanguageHasTheCurrentLevel) {
    shipped.Write({{1, "one"}, {2, "two"}}, "IncludedBasicLevelMap");
    TestContent(device / "Application/DE", TestContent::Form::Sealed).Write({{1, "eins"}}, "IncludedBasicLevelMap");
    Start(false);
    EXPECT_EQ(run->Play(0), "one");
    const auto change = [&](const std::string& locale, int32_t index) {
        return run->live.Finish(run->provider.TrySafelyReinitAsync(locale, index));
    };
    EXPECT_FALSE(change("fr", 0));
    EXPECT_FALSE(change("de", 1));
    EXPECT_EQ(run->Play(1), "two");
    // Both languages have a level with the id 1.
    EXPECT_TRUE(change("de", 0));
    EXPECT_EQ(run->Play(0), "eins");
}

}
}
