#include "Tests/Game/Services/Levels/Content/TestContent.h"

namespace Game::Services::Levels::Content {
namespace {

// A device with the game on it, and the server that has its levels.
struct LevelContentTest : testing::Test {
    Engine::TemporaryFolder device;
    Engine::TemporaryFolder served;
    Platform::Backend::Server backend{{.gameEndPoint = "game", .content = served.Path()}};
    TestContent shipped{device / "Application/EN", TestContent::Form::Sealed};
    TestContent content{served / "quillbrook/android/EN", TestContent::Form::Plain};
    std::unique_ptr<LevelsRun> run;

    void Start(bool isOnline = true) {
        run.reset();
        run = std::make_unique<LevelsRun>(device.Path(), backend.Url() + "/content");
        run->isOnline = isOnline;
        run->live.Finish(run->provider.InitAsync("en"));
    }
    void DownloadNext() { run->live.Finish(run->provider.DownloadNextLevelsAsync(0)); }
};

TEST_F(LevelContentTest, ALevelThatChangesOnTheServerArrives) {
    shipped.Write({{1, "shipped"}, {2, "shipped"}}, "IncludedBasicLevelMap");
    Start(false);
    EXPECT_EQ(run->Play(0), "shipped");
    EXPECT_EQ(run->Play(2), "");

    content.Write({{1, "shipped"}, {2, "better"}, {3, "new"}});
    Start();
    EXPECT_EQ(run->provider.BasicMapLevels().size(), 3u);
    EXPECT_EQ(run->Play(2), "new");
    DownloadNext();
    EXPECT_EQ(run->Play(1), "better");
    // Once here, it is here without the server as well.
    Start(false);
    EXPECT_EQ(run->Play(0) + run->Play(1) + run->Play(2), "shippedbetternew");
}

}
}
