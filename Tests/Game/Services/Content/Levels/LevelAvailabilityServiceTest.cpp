/*
 * Checks how the availability service loads the player's next level and what it shows while that
 * fails. The fixture itself acts as level provider, reachability provider and game checker, so a
 * test decides through loading and isOnline when a load ends and whether the player is online. The
 * provider, the popup and the loader write to the shared list happened, so one comparison covers
 * both the calls and their order.
 */
#include "Game/Services/Content/Levels/LevelAvailabilityService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"

#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Levels {
namespace {

struct NoInternetPopup : InternetReachability::INoInternetPopupService {
    std::vector<std::string>& happened;
    explicit NoInternetPopup(std::vector<std::string>& whatHappens) : happened(whatHappens) {}

    Engine::Task<> ShowAsync(InternetReachability::NoInternetPopupPayload payload) override {
        happened.push_back(payload.placement + (payload.showAsServerUnavailable ? ": no server" : ": no internet"));
        // Retry is pressed as soon as the popup is shown, so a failed load leads to the next
        // attempt without any input.
        payload.onRetry();
        co_return;
    }
    Engine::Task<> CloseAsync() override {
        happened.push_back("closed");
        co_return;
    }
    Engine::Task<> ShowStillOfflineAsync(std::string) override { co_return; }
};

struct Loader : ILoaderWithSpinnerPopupService {
    std::vector<std::string>& happened;
    explicit Loader(std::vector<std::string>& whatHappens) : happened(whatHappens) {}

    Engine::Task<> ShowAsync() override {
        happened.push_back("loading");
        co_return;
    }
    Engine::Task<> CloseAsync() override {
        happened.push_back("loaded");
        co_return;
    }
};

struct LevelAvailabilityServiceTest : Storage::StorageFixture,
                                      ILevelProvider,
                                      InternetReachability::IInternetReachabilityProvider,
                                      InternetReachability::INoInternetGameChecker {
    std::vector<LevelMapElement> map{100};
    std::vector<std::string> happened;
    // Loads wait on this source until a test completes it, so several requests can meet while one
    // load is still running.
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

    bool IsReachable() const override { return isOnline; }
    bool CanPlayWithoutInternet() const override { return isOnline; }

    // The source is replaced before the old one is completed, because completing it resumes the
    // service, whose retry calls LoadActualLevelDataAsync again and must wait on a fresh source.
    void CompleteLoad(std::optional<LevelToPlay> level) { std::exchange(loading, {}).SetValue(std::move(level)); }
    void FailLoad() { std::exchange(loading, {}).SetError(std::make_exception_ptr(std::runtime_error("broken"))); }

    Saves::UserProgressData userProgress{.currentLevel = 4};
    Progress::LevelProgressDataLoader progressLoader{storage, log, [](const std::string&, const std::string&) {}};
    Progress::LevelSaveProgressService progress{storage, progressLoader, frame};
    Progress::LevelRestoreService restore{progress, log};
    NoInternetPopup popup{happened};
    Loader loader{happened};
    LevelAvailabilityService service{*this, restore, userProgress, *this, *this, popup, loader, frame};
};

TEST_F(LevelAvailabilityServiceTest, ThePlayerIsAskedToRetryUntilALevelIsLoaded) {
    progress.Data().levelProgress = {.levelId = 5, .allCards = {{}}};
    // Three requests start while one load is pending, yet "load 4" is expected once before the
    // first popup, so they share that load. Popups name main alone; other gets the same level in
    // the end.
    auto main = service.GetActualLevelInfoOrShowDisconnectPopupAsync("main");
    auto other = service.GetActualLevelInfoOrShowDisconnectPopupAsync("other");
    auto quiet = service.LoadActualLevelInfoAsync();
    FailLoad();
    EXPECT_FALSE(quiet.Take().level);
    EXPECT_TRUE(log.Has("not caught: broken"));
    // The player is online from here on, so the next failure is shown as "no server" instead of
    // "no internet".
    isOnline = true;
    CompleteLoad(std::nullopt);
    CompleteLoad(LevelToPlay{.level = {.levelId = 5}});
    const std::vector<std::string> expected{"load 4", "main: no internet", "closed", "loading", "load 4",
                                            "loaded", "main: no server",   "closed", "loading", "load 4",
                                            "loaded"};
    EXPECT_EQ(happened, expected);
    // The saved progress has levelId 5 and a card, and the loaded level has levelId 5 too, so the
    // game continues that level.
    EXPECT_TRUE(main.Take().isContinueGame);
    EXPECT_EQ(other.Take().level->level.levelId, 5);
}

TEST_F(LevelAvailabilityServiceTest, TheServiceReportsTheEndOfTheLevelsAndTheOfflineLimit) {
    userProgress.currentLevel = 99;
    EXPECT_FALSE(service.IsMaxLevelReached());
    // currentLevel is an index from 0: with 100 levels, 99 is still a level and 100 is past the
    // end.
    userProgress.currentLevel = 100;
    EXPECT_TRUE(service.IsMaxLevelReached());
    map.clear();  // the list of levels could not be loaded
    EXPECT_FALSE(service.IsMaxLevelReached());

    EXPECT_FALSE(service.CanPlayWithoutInternetOrShowNoInternetPopup("main"));
    EXPECT_EQ(happened, (std::vector<std::string>{"main: no internet", "closed"}));
    isOnline = true;
    EXPECT_TRUE(service.CanPlayWithoutInternetOrShowNoInternetPopup("main"));
    // These are still the two entries of the offline call, so nothing was shown this time.
    EXPECT_EQ(happened.size(), 2u);
}

}
}
