#include <gtest/gtest.h>

#include <set>

#include "Engine/Files/Files.h"
#include "Game/Services/Content/Levels/Content/ContentStore.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"
#include "Modules/ServerTime/ServerTimeService.h"
#include "Modules/User/UserService.h"
#include "Platform/Analytics/FirebaseAnalyticsSdk.h"
#include "Platform/Device/Device.h"
#include "Tests/Game/CloudSave/HeadlessPhone.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Windows::WindowsNames::GameplayWindow;
using Services::Windows::WindowsNames::MainWindow;

// The parameter of each test says when the backend answers: from the start (true), or only after the first screen has
// opened (false).
struct LateBackendAnswersTest : testing::TestWithParam<bool> {
    Engine::TemporaryFolder cloud;
    Platform::Backend::Server backend{[this] {
        auto settings = Services::SharedBackend::Settings();
        settings.accounts = cloud / "accounts.json";
        settings.configuration = cloud / "configuration.json";
        settings.content = cloud / "content";
        std::filesystem::create_directory(settings.content);
        return settings;
    }()};
    bool isOnline = true;
    // The server time at the next start.
    Engine::UtcTime now =
        std::chrono::sys_days(std::chrono::January / 5 / 2026) + std::chrono::hours(10) + std::chrono::minutes(30);
    std::chrono::days lag{0};  // how far the saved server time is behind at the next start
    Phone phone{[this](Engine::Container& container) {
        if (!isOnline) container.Get<Platform::Device>().network = Platform::NetworkReachability::None;
        auto& preferences = container.Get<Engine::Files::Preferences>();
        if (const std::string saved = preferences.GetText("m_st_t"); !saved.empty()) {
            preferences.SetText("m_st_t", std::to_string(std::stoll(saved) - std::chrono::seconds(lag).count() * 100));
        }
        container.Get<Velmora::ServerTime::UtcServerTimeService>().shift = now - Engine::SystemClock().UtcNow();
        // No session in these tests lasts an hour, so the server time never goes back.
        now += std::chrono::hours(1);
    }};

    LateBackendAnswersTest() { phone.backend = backend.Url(); }

    void Start(const Velmora::Windows::WindowRegistrationId& first = MainWindow) {
        if (!GetParam()) backend.SimulateFault({.times = 1'000'000, .status = 503});
        phone.Start();
        phone.WaitFor(first);
        backend.EndFaults();
        phone.WaitUntil([this] { return phone.Get<Velmora::User::UserService>().IsAuthorized(); }, 300);
        phone.Wait(3);
    }
    void StartAndGoOnline(const std::function<void()>& whileOffline = [] {}) {
        isOnline = GetParam();
        if (!isOnline) backend.SimulateFault({.times = 1'000'000, .status = 503});
        phone.Start();
        phone.WaitFor(MainWindow);
        if (std::exchange(isOnline, true)) return;
        whileOffline();
        backend.EndFaults();
        phone.Get<Platform::Device>().network = Platform::NetworkReachability::LocalNetwork;
        phone.Wait(1.1);
    }
    void VisitLevel() {
        phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;  // its window would open before the level
        phone.Press("Play");
        phone.WaitFor(GameplayWindow);
        phone.LeaveLevel();
    }
    bool HasButton(const std::string& feature) {
        const auto* state = phone.Get<Services::Widgets::WidgetStateWatcher>().TryGet(feature);
        return state && state->isVisible;
    }
    std::set<std::string> ShownFeatures() {
        std::set<std::string> features;
        for (const auto& widget : phone.Get<Services::Configuration::MainWidgetsConfig>().widgets) {
            if (HasButton(widget.id)) features.insert(widget.id);
        }
        if (phone.IsShown("CascadeBar/**/Bar")) features.insert("crowns");
        return features;
    }
};

INSTANTIATE_TEST_SUITE_P(, LateBackendAnswersTest, testing::Bool(),
                         [](const auto& test) { return test.param ? "FromTheStart" : "Later"; });

// Runs on each day of the week, because the events differ from day to day.
TEST_P(LateBackendAnswersTest, ARestartedPhoneShowsAllOffersAndEventsASecondAfterItIsOnline) {
    phone.SavePlayerWithWonLevels(50);
    for (int day = 0; day < 7; ++day, now += std::chrono::hours(23)) {
        SCOPED_TRACE(day);
        Start();
        const std::set<std::string> usual = ShownFeatures();
        EXPECT_TRUE(usual.contains("daily_rewards") && usual.contains("crowns"));

        phone.Restart();
        StartAndGoOnline([&] { EXPECT_EQ(ShownFeatures(), std::set<std::string>()) << "the time is not known yet"; });
        EXPECT_EQ(ShownFeatures(), usual);
    }
}

TEST_P(LateBackendAnswersTest, TheDailyRewardsAppearEvenIfTheDeviceWronglyReportsNoNetwork) {
    phone.SavePlayerWithWonLevels(50);
    phone.Restart();
    isOnline = false;
    Start();
    phone.WaitUntil([this] { return HasButton("daily_rewards"); }, 10);
}

// The phone was off for two days, and the game did not notice the restart. So the game's clock is two days behind.
TEST_P(LateBackendAnswersTest, AClockThatIsBehindIsCorrectedOnTheMainScreen) {
    phone.SavePlayerWithWonLevels(50);
    now += std::chrono::days(2);
    lag = std::chrono::days(2);
    StartAndGoOnline([&] { EXPECT_FALSE(HasButton("lava_quest")) << "the game believes that it is still Monday"; });
    EXPECT_TRUE(HasButton("lava_quest"));
}

TEST_P(LateBackendAnswersTest, APlayerWhoHasWonAllLevelsGetsNewOnesFromTheBackend) {
    using namespace Services::Levels;
    using namespace Services::Levels::Content;
    const std::filesystem::path shipped = "build/default/server/quillbrook/android/EN";
    auto list = *Engine::FromJson<LevelMapData>(*Engine::Files::Read(shipped / "BasicLevelMap.json"));
    phone.SavePlayerWithWonLevels(static_cast<int32_t>(list.levels.size()));
    now += std::chrono::days(5);  // to the weekend race
    Start();
    EXPECT_TRUE(phone.IsShown("ComingSoon"));
    EXPECT_FALSE(HasButton("weekend_race"));

    for (const std::string name : {"BasicLevelMap.json", "Another.json"}) {
        SCOPED_TRACE(name);
        const std::string level = "new" + std::to_string(list.levels.size());
        phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel =
            static_cast<int32_t>(list.levels.size());
        phone.Get<Services::Saves::UserDataService>().SavePlayerData();
        list.levels.push_back({.id = level, .type = "1"});
        const std::filesystem::path served = cloud / "content/quillbrook/android/EN";
        Engine::Files::Write(served / name, Engine::ToJson(list));
        Engine::Files::Write(served / (level + ".assetbundle"), *Engine::Files::Read(shipped / "9.assetbundle"));
        Engine::Files::Write(served / "FilesManifest.json",
                             Engine::ToJson(FilesManifest{{{name, level}, {level + ".assetbundle", level}}}));
        Engine::Files::Write(served / "FilesManifestHash.json", Engine::ToJson(FilesManifestHash{level}));
        cloud.Write("configuration.json", R"({"levelMapFileNamesEn": {"basic": ")" + name + R"("}})");
        Start();
        EXPECT_FALSE(phone.IsShown("ComingSoon"));
        EXPECT_TRUE(HasButton("weekend_race"));
    }
    isOnline = false;
    phone.Start();
    phone.WaitFor(MainWindow);
    EXPECT_FALSE(phone.IsShown("ComingSoon")) << "the downloaded level also works offline";
}

TEST_P(LateBackendAnswersTest, AnalyticsGetsTheUserId) {
    backend.SimulateFault({.times = 1'000'000, .status = 503});
    phone.SavePlayerWithWonLevels(20);
    backend.EndFaults();
    Start();
    const std::string id = std::to_string(phone.Get<Velmora::User::UserService>().Account()->userId);
    EXPECT_EQ(phone.Get<Platform::FirebaseAnalyticsStandIn>().userId, id);
    phone.Wait(20);
    const std::string events = cloud.Read("events.jsonl");
    const size_t login = events.rfind("app_login");
    ASSERT_NE(login, std::string::npos);
    const std::string_view told = std::string_view(events).substr(login, events.find('\n', login) - login);
    EXPECT_EQ(told.find(R"(\"user_id\":\")" + id) != std::string::npos, GetParam()) << told;
}

TEST_P(LateBackendAnswersTest, ANewConfigurationIsAppliedDuringTheFirstLevel) {
    Start(GameplayWindow);
    cloud.Write("configuration.json", R"({"shopConfig": {"minLevel": 99}})");
    phone.Wait(15);
    EXPECT_EQ(phone.Get<Services::Configuration::ShopConfig>().minLevel, 99);
}

TEST_P(LateBackendAnswersTest, TheConfigurationSwitchesFeaturesOnAndOff) {
    phone.SavePlayerWithWonLevels(20);
    Start();
    EXPECT_TRUE(HasButton("daily_rewards") && HasButton("starter_offer"));
    for (const std::string isOn : {"false", "true"}) {
        cloud.Write("configuration.json",
                    R"({"liveOpsConfig": {"liveOpsEntries": [{"id": "daily_rewards", "enable": )" + isOn + "}]}}");
        Start();
        if (!GetParam()) {
            EXPECT_EQ(HasButton("daily_rewards"), isOn == "false")
                << "a new configuration changes no buttons on the open main screen";
            VisitLevel();
            phone.WaitFor(MainWindow);
            phone.Wait(3);
        }
        EXPECT_EQ(HasButton("daily_rewards"), isOn == "true");
        EXPECT_FALSE(HasButton("starter_offer"));
        EXPECT_EQ(phone.Get<Services::Saves::UserDataService>().Data<Services::Saves::StarterOfferData>().finishReasonType,
                  0)
            << "an offer that was switched off does not count as bought";
    }
}

TEST_P(LateBackendAnswersTest, AnOutdatedVersionOpensTheUpdatePopup) {
    phone.SavePlayerWithWonLevels(20);
    cloud.Write("configuration.json", R"({"updatePopup": {"forcedUpdateAndroid": "99.0"}})");
    if (GetParam()) {
        phone.Start();
    } else {
        Start();
        VisitLevel();
    }
    phone.WaitUntil([this] { return phone.IsOpen(Services::Windows::GameWindowsNames::UpdatePopup); });
}

}
}
