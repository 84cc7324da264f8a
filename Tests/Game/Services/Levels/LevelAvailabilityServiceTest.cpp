#include "Game/Services/Levels/LevelAvailabilityService.h"

#include "Tests/Game/Services/Storage/StorageFixture.h"

namespace Game::Services::Levels {
namespace {

struct LevelAvailabilityServiceTest : Storage::StorageFixture,
                                      ILevelProvider,
                                      ILevelLoadingPopups,
                                      InternetReachability::IInternetReachabilityProvider,
                                      InternetReachability::INoInternetGameChecker {
    std::vector<LevelMapElement> map{100};
    std::vector<std::string> happened;
    Engine::TaskSource<std::optional<LevelToPlay>> loading;
    bool isOnline = false;

    Engine::Task<std::optional<LevelToPlay>> LoadActualLevelDataAsync(int32_t index) override {
        happened.push_back("load " + std::to_string(index));
        co_return co_await loading.Wait();
    }
    std::span<const LevelMapElement> BasicMapLevels() const override { return map; }
    Core::Levels::LevelDifficulty GetLevelDifficulty(int32_t) const override { return {}; }
    Core::Levels::LevelDifficulty LevelDifficulty() const override { return {}; }
    int32_t LevelID() const override { return -1; }

    Engine::Task<> AskToRetry(std::string placement, ConnectionProblem problem) override {
        happened.push_back(placement + (problem == ConnectionProblem::NoInternet ? ": no internet" : ": no server"));
        co_return;
    }
    Engine::Task<> ShowLoader(std::string placement) override {
        happened.push_back(placement);
        co_return;
    }
    Engine::Task<> CloseLoader() override {
        happened.push_back("loaded");
        co_return;
    }
    bool IsReachable() const override { return isOnline; }
    bool CanPlayWithoutInternet() const override { return isOnline; }

    // What the load that runs brings; the next one has to wait again.
    void Bring(std::optional<LevelToPlay> level) { std::exchange(loading, {}).SetValue(std::move(level)); }
    void Fail() { std::exchange(loading, {}).SetError(std::make_exception_ptr(std::runtime_error("broken"))); }

    Saves::UserProgressData userProgress{.currentLevel = 4};
    Progress::LevelProgressDataLoader progressLoader{storage, log, [](const std::string&, const std::string&) {}};
    Progress::LevelSaveProgressService progress{storage, progressLoader, frame};
    Progress::LevelRestoreService restore{progress, log};
    LevelAvailabilityService service{*this, restore, userProgress, *this, *this, *this, frame};
};

TEST_F(LevelAvailabilityServiceTest, AsksThePlayerUntilThereIsALevel) {
    progress.Data().levelProgress = {.levelId = 5, .allCards = {{}}};
    auto main = service.GetActualLevelInfoOrShowDisconnectPopupAsync("main");
    auto other = service.GetActualLevelInfoOrShowDisconnectPopupAsync("other");
    auto quiet = service.LoadActualLevelInfoAsync();
    Fail();
    EXPECT_FALSE(quiet.Take().level);
    EXPECT_TRUE(log.Has("nobody caught: broken"));
    isOnline = true;
    Bring(std::nullopt);
    Bring(LevelToPlay{.level = {.levelId = 5}});
    EXPECT_EQ(happened, (std::vector<std::string>{"load 4", "main: no internet", "loading_level", "load 4", "loaded",
                                                  "main: no server", "loading_level", "load 4", "loaded"}));
    EXPECT_TRUE(main.Take().isContinueGame);
    EXPECT_EQ(other.Take().level->level.levelId, 5);
}

TEST_F(LevelAvailabilityServiceTest, KnowsTheEndAndTheLimitOfGamesWithoutANetwork) {
    userProgress.currentLevel = 99;
    EXPECT_FALSE(service.IsMaxLevelReached());
    userProgress.currentLevel = 100;
    EXPECT_TRUE(service.IsMaxLevelReached());
    map.clear();  // could not be loaded
    EXPECT_FALSE(service.IsMaxLevelReached());

    EXPECT_FALSE(service.CanPlayWithoutInternetOrShowNoInternetPopup("main"));
    EXPECT_EQ(happened, std::vector<std::string>{"main: no internet"});
    isOnline = true;
    EXPECT_TRUE(service.CanPlayWithoutInternetOrShowNoInternetPopup("main"));
    EXPECT_EQ(happened.size(), 1u);
}

}
}
