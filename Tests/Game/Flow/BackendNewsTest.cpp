#include <gtest/gtest.h>

#include "Engine/Files/Files.h"
#include "Game/Services/Content/Levels/Content/ContentStore.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"
#include "Modules/User/UserService.h"
#include "Platform/Analytics/FirebaseAnalyticsSdk.h"
#include "Tests/Game/CloudSave/PlainPhone.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Windows::WindowsNames::GameplayWindow;
using Services::Windows::WindowsNames::MainWindow;

// What the backend tells is heeded in the same run of the game, although nobody waits for it: whether it answers from the start,
// or only when the player is at home already.
struct BackendNewsTest : testing::TestWithParam<bool> {
    Engine::TemporaryFolder cloud;
    Platform::Backend::Server backend{[this] {
        auto settings = Services::SharedBackend::Settings();
        settings.accounts = cloud / "accounts.json";
        settings.configuration = cloud / "configuration.json";
        settings.content = cloud / "content";
        std::filesystem::create_directory(settings.content);
        return settings;
    }()};
    Phone phone;

    BackendNewsTest() { phone.backend = backend.Url(); }

    // Until the backend has answered, whenever that is.
    void Start(const Velmora::Windows::WindowRegistrationId& first = MainWindow) {
        if (!GetParam()) backend.Cause({.times = 1'000'000, .status = 503});
        phone.Start();
        phone.WaitFor(first);
        backend.EndTrouble();
        phone.WaitUntil([this] { return phone.Get<Velmora::User::UserService>().IsAuthorized(); }, 300);
        phone.Wait(3);
    }
    void VisitLevel() {
        phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;  // it would ask before the level
        phone.Press("Play");
        phone.WaitFor(GameplayWindow);
        phone.LeaveLevel();
    }
    bool HasButton(const char* feature) {
        const auto* state = phone.Get<Services::Widgets::WidgetStateWatcher>().TryGet(feature);
        return state && state->isVisible;
    }
};

INSTANTIATE_TEST_SUITE_P(, BackendNewsTest, testing::Bool(),
                         [](const auto& test) { return test.param ? "FromTheStart" : "Later"; });

TEST_P(BackendNewsTest, HomeKnowsWhatDayItIsAfterThePhoneWasRestarted) {
    phone.PlayUpTo(20);
    phone.Restart();
    Start();
    EXPECT_TRUE(HasButton("daily_rewards"));
    EXPECT_TRUE(HasButton("starter_offer"));
}

TEST_P(BackendNewsTest, WhoHasPlayedAllLevelsGetsNewOnes) {
    using namespace Services::Levels;
    using namespace Services::Levels::Content;
    const std::filesystem::path shipped = "build/default/server/quillbrook/android/EN";
    auto list = *Engine::FromJson<LevelMapData>(*Engine::Files::Read(shipped / "BasicLevelMap.json"));
    phone.PlayUpTo(static_cast<int32_t>(list.levels.size()));
    Start();
    EXPECT_TRUE(phone.IsShown("ComingSoon"));

    list.levels.push_back({.id = "new", .type = "1"});
    const std::filesystem::path served = cloud / "content/quillbrook/android/EN";
    Engine::Files::Write(served / "BasicLevelMap.json", Engine::ToJson(list));
    Engine::Files::Write(served / "new.assetbundle", *Engine::Files::Read(shipped / "9.assetbundle"));
    Engine::Files::Write(served / "FilesManifest.json",
                         Engine::ToJson(FilesManifest{{{"BasicLevelMap.json", "new"}, {"new.assetbundle", "new"}}}));
    Engine::Files::Write(served / "FilesManifestHash.json", Engine::ToJson(FilesManifestHash{"new"}));
    Start();
    EXPECT_FALSE(phone.IsShown("ComingSoon"));
}

TEST_P(BackendNewsTest, ReportsAndStatisticsKnowWhoPlays) {
    backend.Cause({.times = 1'000'000, .status = 503});
    phone.PlayUpTo(20);
    backend.EndTrouble();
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

TEST_P(BackendNewsTest, ANewPlayerGetsTheConfigurationThatIsChosenForThemMeanwhile) {
    Start(GameplayWindow);
    cloud.Write("configuration.json", R"({"shopConfig": {"minLevel": 99}})");
    phone.Wait(15);
    EXPECT_EQ(phone.Get<Services::Configuration::ShopConfig>().minLevel, 99);
}

TEST_P(BackendNewsTest, FeaturesComeAndGoWithTheConfiguration) {
    phone.PlayUpTo(20);
    Start();
    EXPECT_TRUE(HasButton("daily_rewards") && HasButton("starter_offer"));
    for (const std::string isOn : {"false", "true"}) {
        cloud.Write("configuration.json",
                    R"({"liveOpsConfig": {"liveOpsEntries": [{"id": "daily_rewards", "enable": )" + isOn + "}]}}");
        Start();
        if (!GetParam()) {
            EXPECT_EQ(HasButton("daily_rewards"), isOn == "false") << "nothing comes and goes under the player's finger";
            VisitLevel();
            phone.WaitFor(MainWindow);
            phone.Wait(3);
        }
        EXPECT_EQ(HasButton("daily_rewards"), isOn == "true");
        EXPECT_FALSE(HasButton("starter_offer"));
        EXPECT_EQ(phone.Get<Services::Saves::UserDataService>().Data<Services::Saves::StarterOfferData>().finishReasonType,
                  0)
            << "what is switched off was not bought";
    }
}

TEST_P(BackendNewsTest, WhoeverHasAVersionThatIsTooOldHearsSo) {
    phone.PlayUpTo(20);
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
